// Water with slow waves, which run on from cell to cell; the banks in the same pictures stand still.
#include "Tolvaren/sprite"
#include "Tolvaren/daylight"

#ifndef VERTEX

float IsWater(vec4 texel) {
	return step(texel.r + 0.04, texel.b);
}

void main() {
	// Moves each row of texels sideways, but never reads a texel of the neighbouring cell.
	float row = floor(place.y * 16.0) / 16.0;
	float sway = 0.07 * sin(row * 9.0 + _Time * 1.3) + 0.04 * sin(row * 23.0 - _Time * 0.9);
	vec2 atlasPerUnit = vec2(dFdx(picture.x) / dFdx(place.x), 0.0);
	float moved = clamp(place.x + sway, middle.x - 0.49, middle.x + 0.49);
	vec4 still = texture(_MainTex, picture);
	vec4 swaying = texture(_MainTex, picture + atlasPerUnit * (moved - place.x));
	float water = IsWater(still) * IsWater(swaying);
	vec4 result = mix(still, swaying, water) * tint;

	vec2 texel = floor(place * 16.0) / 16.0;
	float wave = sin(texel.x * 1.7 + texel.y * 2.9 + _Time * 0.8) * sin(texel.x * 0.9 - texel.y * 1.3 - _Time * 0.5);
	result.rgb *= 1.0 + 0.06 * water * wave;
	Emit(vec4(Lit(result.rgb, LightAt(place)), result.a));
}

#endif
