// As lit_cutout, but the whole quad has the light of its middle, which is read only at the corners.
#include "Tolvaren/daylight"

varying vec4 tint;
varying vec2 picture;

#ifdef VERTEX

void main() {
	tint = vec4(color.rgb * LightAt(uv1), color.a);
	picture = uv0;
	gl_Position = _Camera * vec4(position, 1.0);
}

#else

void main() {
	Emit(texture(_MainTex, picture) * tint);
}

#endif
