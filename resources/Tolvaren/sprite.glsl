// What most pictures of the world share.
varying vec4 tint;
varying vec2 picture; // place in the atlas
varying vec2 place;   // place in the world
varying vec2 middle;  // of the quad

#ifdef VERTEX

void main() {
	tint = color;
	picture = uv0;
	place = position.xy;
	middle = uv1;
	gl_Position = _Camera * vec4(position, 1.0);
}

#endif
