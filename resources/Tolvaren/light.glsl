// The part of the world that the light textures cover.
uniform float _WorldLightPosX;
uniform float _WorldLightPosY;
uniform float _WorldLightBoundingX; // half the width
uniform float _WorldLightBoundingY;

vec2 LightPlace(vec2 place) {
	vec2 covered = 2.0 * max(vec2(_WorldLightBoundingX, _WorldLightBoundingY), 0.001);
	return (place - vec2(_WorldLightPosX, _WorldLightPosY)) / covered + 0.5;
}
