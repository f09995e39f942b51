// A light. Obstacles between its middle and a pixel weaken it there, unless the light stands on a block.
#include "Tolvaren/light"
#pragma blend add

varying vec4 tint;
varying vec2 picture;
varying vec2 place;
varying vec2 middle;
varying vec2 isWeakened; // (1, 1): yes, (0, 0): no

#ifdef VERTEX

void main() {
	// Softens the flicker of a flame, whose red and alpha may drop to 0.
	tint = vec4(vec3(max(color.r, color.g), color.gb) * (0.75 + 0.1 * color.a), 1.0);
	picture = uv0;
	place = position.xy;
	middle = uv1;
	isWeakened = uv2;
	gl_Position = _Camera * vec4(position, 1.0);
}

#else

uniform sampler2D _WorldLightObstacleTex;

vec3 ObstacleAt(vec2 place) {
	return 1.0 - textureLod(_WorldLightObstacleTex, LightPlace(place), 0.0).rgb;
}

// The share of each colour that passes the obstacles.
vec3 Passed() {
	const int steps = 12;
	const float litFace = 0.75; // how deep light enters a wall, to show its face
	const float density = 2.5;  // absorption by a black obstacle, per tile

	float whole = max(distance(middle, place), 0.001);
	float way = max(whole - litFace * ObstacleAt(place).g, 0.0);
	vec2 stride = (place - middle) * (way / whole / float(steps));
	vec3 stopped = vec3(0.0);
	for (int i = 0; i < steps; i++)
		stopped += ObstacleAt(middle + stride * (float(i) + 0.5));
	return exp(-density * way / float(steps) * stopped);
}

void main() {
	vec4 result = texture(_MainTex, picture) * tint;
	if (result.a < 0.004)
		discard;
	if (isWeakened.x > 0.5)
		result.rgb *= Passed();
	Emit(result);
}

#endif
