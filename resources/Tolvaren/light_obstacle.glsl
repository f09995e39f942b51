// An obstacle to light, drawn in the colour that it lets through.
#include "Tolvaren/sprite"

#ifndef VERTEX

void main() {
	if (texture(_MainTex, picture).a < 0.5)
		discard;
	Emit(tint);
}

#endif
