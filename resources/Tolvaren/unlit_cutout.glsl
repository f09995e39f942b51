// A picture of the world that is always bright.
#include "Tolvaren/sprite"
#include "Tolvaren/texel"

#ifndef VERTEX

void main() {
	Emit(TexelAt(picture) * tint);
}

#endif
