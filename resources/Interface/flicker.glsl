// A picture that pulses, so that the eye finds it.
#include "Interface/quad"

#ifndef VERTEX

void main() {
	vec4 result = Paint(picture);
	float pulse = 0.5 + 0.5 * sin(_Time * 6.2831853 * 2.5);
	Emit(vec4(result.rgb * mix(0.7, 1.2, pulse) + 0.2 * pulse, result.a));
}

#endif
