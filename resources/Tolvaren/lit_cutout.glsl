// A picture of the world in the light that falls on it.
#include "Tolvaren/sprite"
#include "Tolvaren/light"

#ifndef VERTEX

uniform sampler2D _WorldLightingTex;

void main() {
	vec4 result = texture(_MainTex, picture) * tint;
	Emit(vec4(result.rgb * texture(_WorldLightingTex, LightPlace(place)).rgb, result.a));
}

#endif
