// As lit_cutout, for floors and blocks: most of the screen, and never aslant.
#include "Tolvaren/sprite"
#include "Tolvaren/daylight"

#ifndef VERTEX

void main() {
	vec4 result = texture(_MainTex, picture) * tint;
	Emit(vec4(Lit(result.rgb, LightAt(place)), result.a));
}

#endif
