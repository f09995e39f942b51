// Cracks in the lowest square tile of a picture, wherever that is not empty. The red of the tint says how near it is to
// breaking, the green how high the picture is: 1 stands for 8 tiles.
#include "Tolvaren/sprite"
#include "Tolvaren/daylight"

#ifndef VERTEX

uniform sampler2D _CracksTex; // the stages, side by side

void main() {
	const float stages = 4.0;
	vec2 inTile = place - middle + vec2(0.5, tint.g * 8.0 / 2.0);
	vec4 own = texture(_MainTex, picture);
	if (own.a < 0.5 || inTile != clamp(inTile, 0.0, 0.999))
		discard;
	float stage = min(floor(tint.r * stages), stages - 1.0);
	vec4 crack = textureLod(_CracksTex, vec2((stage + inTile.x) / stages, inTile.y), 0.0);
	// The gap is the tile's own colour darkened, its lip the same made lighter.
	Emit(vec4(Lit(own.rgb * (0.05 + 1.7 * crack.r), LightAt(place)), crack.a * tint.a));
}

#endif
