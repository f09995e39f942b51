// As lit_cutout, but the whole quad has the light of its middle, which is read only at the corners.
#include "Tolvaren/light"

varying vec4 tint;
varying vec2 picture;

#ifdef VERTEX

uniform sampler2D _WorldLightingTex;

void main() {
	tint = vec4(color.rgb * textureLod(_WorldLightingTex, LightPlace(uv1), 0.0).rgb, color.a);
	picture = uv0;
	gl_Position = _Camera * vec4(position, 1.0);
}

#else

void main() {
	Emit(texture(_MainTex, picture) * tint);
}

#endif
