// A picture in the world, always fully bright.
#include "Tolvaren/sprite"
#include "Tolvaren/texel"

#ifndef VERTEX

void main() {
	Emit(TexelAt(picture) * tint);
}

#endif
