// Colours the light: night is blue, torchlight like fire, morning and evening golden, and noon white.
#include "Tolvaren/light"
#pragma value _WorldLightAmbient 1

uniform sampler2D _WorldLightingTex;
uniform float _WorldLightAmbient; // brightness of the sky, which the light texture includes: 0 at midnight, 1 at noon

// 0 at noon and midnight, 1 halfway between them.
float Twilight() {
	float twilight = 4.0 * _WorldLightAmbient * (1.0 - _WorldLightAmbient);
	return twilight * twilight * twilight;
}

vec3 LightAt(vec2 place) {
	const vec3 night = vec3(0.24, 0.27, 0.46);
	const vec3 fire = vec3(1.1, 0.85, 0.6);
	const vec3 dusk = vec3(0.14, 0.0, -0.12);
	float sky = _WorldLightAmbient;
	vec3 brightness = textureLod(_WorldLightingTex, LightPlace(place), 0.0).rgb;
	return mix(night, fire, brightness) + (1.0 - fire) * sky + Twilight() * dusk;
}

// Pale, cool colours take less of the light's warmth than others, so that snow beside a fire does not look like sand.
// At dusk and dawn, snow away from fires gets some blue, so that it does not look grey.
vec3 Lit(vec3 colour, vec3 light) {
	float cool = smoothstep(0.2, 0.6, colour.r) * smoothstep(-0.05, 0.07, colour.b - colour.r);
	float warmth = max(light.r - light.b, 0.0);
	float snow = smoothstep(0.55, 0.7, colour.r) * smoothstep(0.03, 0.06, colour.b - colour.r);
	float shade = clamp(1.5 - 3.0 * warmth, 0.0, 1.0);
	light += snow * shade * Twilight() * vec3(0.02, 0.08, 0.15);
	return colour * (light + mix(0.25, 1.0, cool) * warmth * vec3(0.1, 0.24, 0.56));
}
