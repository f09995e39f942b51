// A light. Obstacles between its middle and a place weaken it there, unless it hangs on one itself.
#include "Tolvaren/light"
#pragma blend add

varying vec4 tint;
varying vec2 picture;
varying vec2 place;
varying vec2 middle;
varying vec2 isWeakened; // (1, 1) or (0, 0)

#ifdef VERTEX

void main() {
	tint = color;
	picture = uv0;
	place = position.xy;
	middle = uv1;
	isWeakened = uv2;
	gl_Position = _Camera * vec4(position, 1.0);
}

#else

uniform sampler2D _WorldLightObstacleTex;

// The share of each colour that arrives: a black wall leaves a third after one tile.
vec3 Passed() {
	const int steps = 16;
	vec3 stopped = vec3(0.0);
	for (int i = 0; i < steps; i++) {
		vec2 between = mix(middle, place, (float(i) + 0.5) / float(steps));
		stopped += 1.0 - texture(_WorldLightObstacleTex, LightPlace(between)).rgb;
	}
	return exp(-1.1 * distance(middle, place) * stopped / float(steps));
}

void main() {
	vec4 result = texture(_MainTex, picture) * tint;
	if (isWeakened.x > 0.5)
		result.rgb *= Passed();
	Emit(result);
}

#endif
