// Dims a picture except for the share _Fill (0 to 1), clockwise from the top.
#include "Interface/quad"
#pragma value _Fill 1 0 0 0

#ifndef VERTEX

uniform float _Fill;

void main() {
	vec4 result = Paint(picture);
	vec2 hand = place - 0.5;
	float turn = fract(atan(hand.x, hand.y) / 6.2831853 + 1.0);
	if (turn >= clamp(_Fill, 0.0, 1.0))
		result.rgb *= 0.35;
	Emit(result);
}

#endif
