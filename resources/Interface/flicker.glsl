// A picture that pulses in gold.
#include "Interface/quad"

#ifndef VERTEX

void main() {
	vec4 result = Paint(picture);
	float pulse = 0.5 + 0.5 * sin(_Time * 15.7);
	Emit(vec4(mix(result.rgb, vec3(1.0, 0.85, 0.35), 0.75 * pulse), result.a));
}

#endif
