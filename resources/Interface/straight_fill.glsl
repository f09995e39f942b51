// Draws only the left part of a picture, up to the share _Fill (0 to 1).
#include "Interface/quad"
#pragma value _Fill 1 0 0 0

#ifndef VERTEX

uniform float _Fill;

void main() {
	if (place.x > clamp(_Fill, 0.0, 1.0))
		discard;
	Emit(Paint(picture));
}

#endif
