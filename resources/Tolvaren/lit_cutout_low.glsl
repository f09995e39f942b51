// As lit_cutout, but faster: the whole quad has the light of its middle.
#include "Tolvaren/texel"
#include "Tolvaren/daylight"

varying vec4 tint;
varying vec3 light;
varying vec2 picture;

#ifdef VERTEX

void main() {
	tint = color;
	light = LightAt(uv1);
	picture = uv0;
	gl_Position = _Camera * vec4(position, 1.0);
}

#else

void main() {
	vec4 result = TexelAt(picture) * tint;
	Emit(vec4(Lit(result.rgb, light), result.a));
}

#endif
