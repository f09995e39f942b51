// Reads the atlas, and smooths the edges of rotated pictures.
#pragma value _CellSize 16

#ifndef VERTEX

uniform float _CellSize; // in texels

vec4 TexelAt(vec2 picture) {
	vec4 texel = texture(_MainTex, picture);
	vec2 place = picture * vec2(textureSize(_MainTex, 0));
	vec2 slant = abs(dFdx(place));
	if (min(slant.x, slant.y) < 0.02 * max(slant.x, slant.y))
		return texel;

	// Where the two neighbours at a texel's corner have the same colour, that colour cuts the corner off diagonally.
	vec2 inTexel = fract(place) - 0.5;
	ivec2 here = ivec2(floor(place)), next = here + ivec2(sign(inTexel));
	bool isInCell = floor(vec2(next) / _CellSize) == floor(vec2(here) / _CellSize);
	if (abs(inTexel.x) + abs(inTexel.y) < 0.5 || !isInCell)
		return texel;
	vec4 beside = texelFetch(_MainTex, ivec2(next.x, here.y), 0);
	if (beside != texelFetch(_MainTex, ivec2(here.x, next.y), 0))
		return texel;
	// Where two diagonal lines cross, the lighter one stays unbroken, so that an outline does not cut a spear's shaft.
	bool isCrossing = texelFetch(_MainTex, next, 0) == texel;
	return isCrossing && dot(beside - texel, vec4(1, 1, 1, 4)) < 0.0 ? texel : beside;
}

#endif
