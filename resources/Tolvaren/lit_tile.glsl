// As lit_cutout, but without smoothing edges, because floors and blocks are never rotated.
#include "Tolvaren/sprite"
#include "Tolvaren/daylight"

#ifndef VERTEX

void main() {
	vec4 result = texture(_MainTex, picture) * tint;
	Emit(vec4(Lit(result.rgb, LightAt(place)), result.a));
}

#endif
