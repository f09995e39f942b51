// A picture of the world that is always bright.
#include "Tolvaren/sprite"

#ifndef VERTEX

void main() {
	Emit(texture(_MainTex, picture) * tint);
}

#endif
