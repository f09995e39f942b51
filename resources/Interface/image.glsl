// A picture, a letter or a plain colour.
#include "Interface/quad"

#ifndef VERTEX

void main() {
	Emit(Paint(picture));
}

#endif
