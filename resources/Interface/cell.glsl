// Picks a cell of an atlas, counted row by row from the top left.
#ifndef VERTEX

uniform float _TextureID;
uniform float _TextureCellSize; // in pixels

// The place in the texture; where the widget already shows only a part of it, that stays.
vec2 PlaceInCell() {
	vec2 cells = floor(vec2(textureSize(_MainTex, 0)) / max(_TextureCellSize, 1.0));
	bool isWhole = all(lessThan(abs(picture - place), vec2(0.0001)));
	if (_TextureCellSize < 1.0 || cells.x * cells.y < 2.0 || !isWhole)
		return picture;
	float row = floor((_TextureID + 0.5) / cells.x);
	float column = _TextureID - row * cells.x;
	return (vec2(column, cells.y - 1.0 - row) + place) / cells;
}

#endif
