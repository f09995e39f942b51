// A picture in the world, with the light that falls on it.
#include "Tolvaren/sprite"
#include "Tolvaren/texel"
#include "Tolvaren/daylight"

#ifndef VERTEX

void main() {
	vec4 result = TexelAt(picture) * tint;
	Emit(vec4(Lit(result.rgb, LightAt(place)), result.a));
}

#endif
