// What all pictures of the interface share.
#pragma value _MulColor 1 1 1 1

varying vec4 tint;
varying vec2 picture; // place in the texture
varying vec2 place;   // place in the widget or letter, from 0 to 1

#ifdef VERTEX

void main() {
	tint = color;
	picture = uv0;
	place = uv1;
	gl_Position = _Camera * vec4(position, 1.0);
}

#else

uniform vec4 _MulColor;
uniform vec4 _AddColor;

vec4 Paint(vec2 at) {
	vec4 result = texture(_MainTex, at) * tint * _MulColor;
	return vec4(result.rgb + _AddColor.rgb, result.a);
}

#endif
