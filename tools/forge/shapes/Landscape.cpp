/*
 * Paints the parts of a landscape, from sky and mountains to trees, paths and glitter, into one
 * shared picture. Later calls cover earlier ones, so a scene has to be built from back to front.
 * Contours give the lines that ground, forest and water follow, and ramps turn a tone, from 0
 * (dark) to 5 (bright), into a colour. Chance and Wobble replace random numbers: the same number
 * and seed give the same result, so a scene drawn again comes out alike. Methods add small numbers
 * to their seed for further series, so calls with neighbouring seeds can share some of them.
 */
#include "shapes/Landscape.h"

namespace forge {

// Needs at least one point, and points in ascending order of x. Left of the first and right of the
// last the line runs level. Between points it is a cubic curve, which can pass beyond their
// values: through (0, 10), (10, 20), (20, 20) and (30, 10) it reaches 21.25 at 15.
double Contour::At(double x) const {
	if (x <= _points.front().first)
		return _points.front().second;
	for (std::size_t i = 1; i < _points.size(); i++) {
		const auto [x1, y1] = _points[i - 1];
		const auto [x2, y2] = _points[i];
		if (x > x2)
			continue;
		// The neighbouring points give the tangents, so that the line has no corners.
		const auto [x0, y0] = _points[i > 1 ? i - 2 : 0];
		// At either end of the line the missing neighbour is replaced by the end point itself.
		const auto [x3, y3] = _points[std::min(i + 1, _points.size() - 1)];
		const double length = x2 - x1, t = (x - x1) / length;
		// Slopes are multiplied by the length of the section, because t runs from 0 to 1 and not
		// from x1 to x2.
		const double from = (y2 - y0) / (x2 - x0) * length, to = (y3 - y1) / (x3 - x1) * length;
		const double t2 = t * t, t3 = t2 * t;
		return (2 * t3 - 3 * t2 + 1) * y1 + (t3 - 2 * t2 + t) * from + (3 * t2 - 2 * t3) * y2 + (t3 - t2) * to;
	}
	return _points.back().second;
}

// Mixes both numbers into a value from 0 up to, but not including, 1. Callers rely on that to pick
// an index with `Chance(...) * size`. Unsigned arithmetic lets the products wrap around, and
// negative numbers are fine too.
double Chance(int i, int seed) {
	std::uint32_t n = 374761393u * static_cast<std::uint32_t>(i) + 668265263u * static_cast<std::uint32_t>(seed);
	n = (n ^ (n >> 13)) * 1274126177u;
	n = (n ^ (n >> 15)) * 2246822519u;
	return ((n ^ (n >> 16)) & 65535) / 65536.0;
}

// Smooth noise from -1 to 1: a chance value at each whole number, with a soft passage between.
// Callers divide a coordinate to stretch the waves, so `row / 4.0` has a new value every four
// rows. The floor, unlike a plain cast, keeps the line unbroken below 0.
double Wobble(double at, int seed) {
	const int cell = static_cast<int>(std::floor(at));
	const double t = at - cell, smooth = t * t * (3 - 2 * t);
	return (Chance(cell, seed) * (1 - smooth) + Chance(cell + 1, seed) * smooth) * 2 - 1;
}

// Bands must be given from top to bottom, since each is filled down to the picture's lower border
// and the next one covers the rest.
void Landscape::Sky(std::initializer_list<std::pair<int, const char *>> bands) {
	constexpr int fray = 4;
	const std::vector<std::pair<int, const char *>> all(bands);
	for (std::size_t i = 0; i < all.size(); i++) {
		const Color color = _arguments.FindColor(all[i].second);
		const int top = all[i].first;
		picture.Fill(0, top, picture.Width(), picture.Height() - top, color);
		if (i == 0)
			continue;
		// This band frays into the band above it.
		for (int up = 1; up <= fray; up++)
			for (int x = 0, streak = 0; x < picture.Width(); streak++) {
				// There are fewer than 8 fray rows, so rows of one band don't share a seed.
				const int seed = top * 8 + up;
				// Higher up, gaps grow and streaks shrink: one row above the band they are 6 to 27
				// and 4 to 47 pixels long, four rows above 6 to 93 and 4 to 14.
				const int gap = 6 + static_cast<int>(Chance(streak * 2, seed) * 22 * up);
				const int length = 4 + static_cast<int>(Chance(streak * 2 + 1, seed) * 44 / up);
				picture.Fill(x + gap, top - up, length, 1, color);
				x += gap + length;
			}
	}
}

void Landscape::Cloud(double x, int base, double width, double height, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	struct Puff {
		double x, y, radius;
	};
	std::vector<Puff> puffs;
	// Puffs in each of the three layers. A cloud four times as wide as high gets 18.
	const int count = std::max(3, static_cast<int>(width / height * 4.5));
	// Upper puffs lie behind lower ones.
	for (int layer = 2; layer >= 0; layer--)
		for (int i = 0; i < count; i++) {
			// Every puff stays within its own share of the width, so that chance leaves no large
			// holes. t runs from -1 at the left end to 1 at the right.
			const double t = (i + 0.2 + 0.6 * Chance(i, seed + layer)) / count * 2 - 1;
			// Half an ellipse, lowered by up to a half in places so that the outline isn't even.
			const double dome = std::sqrt(std::max(0.0, 1 - t * t)) * (0.75 + 0.25 * Wobble(t * 2.5, seed + 9));
			const double room = dome * height;
			const double radius = room * (0.21 + 0.15 * Chance(i, seed + 20 + layer));
			const double y = base - room * (layer * 0.33) - radius * 0.5;
			// Toward the ends the dome gets so low that puffs would be mere specks.
			if (radius > 1.5)
				puffs.push_back({x + t * width / 2, y, radius});
		}
	// Rows stop at `base`, which gives the cloud its flat underside.
	for (const Puff &puff : puffs)
		for (int row = static_cast<int>(puff.y - puff.radius); row <= std::min(base, int(puff.y + puff.radius)); row++)
			for (int column = static_cast<int>(puff.x - puff.radius) - 1; column <= puff.x + puff.radius; column++) {
				const double u = (column + 0.5 - puff.x) / puff.radius, v = (row + 0.5 - puff.y) / puff.radius;
				const double rim = 1 + 0.05 * std::sin(5 * std::atan2(v, u) + puff.x);
				if (std::hypot(u, v) > rim || !picture.Contains(column, row))
					continue;
				const double up = (base - row) / height;
				// Light falls from the top left, and higher parts of the whole cloud are brighter.
				// The middle of a puff has light 0 and tone 2 on the base line, but 0.35 and tone
				// 3 at half the cloud's height.
				const double light = -0.5 * u - 0.65 * v + 0.7 * up;
				const int tone = light > 0.72 ? 5 : light > 0.36 ? 4 : light > 0.04 ? 3 : light > -0.3 ? 2 : 1;
				picture.Set(column, row, ramp[tone]);
			}
}

void Landscape::Streak(double x, int y, double length, double thick, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	for (int column = static_cast<int>(x - length / 2); column < x + length / 2; column++) {
		const double t = (column + 0.5 - x) / length * 2;
		const double body = thick * std::pow(1 - t * t, 0.7);
		// The upper side takes 10 to 100 percent of the body, the lower side 10 to 50, so the
		// streak bulges upward.
		const double upper = body * (0.55 + 0.45 * Wobble(column / 11.0, seed));
		const double lower = body * (0.30 + 0.20 * Wobble(column / 17.0, seed + 1));
		for (int row = static_cast<int>(std::lround(-upper)); row < std::lround(lower); row++) {
			const double up = (lower - row) / std::max(1.0, upper + lower);
			// `up` is 0 at the lower edge, so the streak is brightest below, as if lit from under
			// the horizon.
			picture.Set(column, y + row, ramp[up < 0.3 ? 5 : up < 0.55 ? 4 : up < 0.8 ? 3 : 2]);
		}
	}
}

// Measures from the middle of each pixel, so that the disc is even on all sides when x and y are
// whole numbers.
void Landscape::Disc(double x, double y, double radius, const char *color) {
	for (int row = static_cast<int>(y - radius); row <= y + radius; row++)
		for (int column = static_cast<int>(x - radius); column <= x + radius; column++)
			if (std::hypot(column + 0.5 - x, row + 0.5 - y) < radius)
				picture.Set(column, row, _arguments.FindColor(color));
}

void Landscape::Mesa(double x, int top, double width, int base, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	const double height = base - top;
	for (int row = top; row < base; row++) {
		const double down = (row - top) / height;
		// A cliff, and below it a slope of fallen rock
		const double slope = std::max(0.0, down - 0.55) / 0.45;
		// The cliff widens in steps of 4 percent, at each fifth of the height, and the slope adds
		// up to 55 percent more. With a width of 100, `half` is 54 in the middle of the height.
		const double half = width / 2 * (1 + 0.04 * std::floor(down * 5) + 0.55 * slope);
		const double left = half + 2 * Wobble(row / 4.0, seed), right = half + 2 * Wobble(row / 4.0, seed + 1);
		for (int column = static_cast<int>(x - left); column < x + right; column++) {
			const double across = (column + 0.5 - x) / half;
			const double cliff = across + 0.16 * Wobble(column / 5.0, seed + 2) + 0.06 * Wobble(row / 6.0, seed + 3);
			int tone = cliff < -0.35 ? 4 : cliff < 0.2 ? 3 : cliff < 0.55 ? 2 : 1;
			// Nine layers of rock with wavy borders. The second and the fifth are darker, as are
			// narrow cracks; on the slope, `slope == 0` rules both out.
			const int layer = static_cast<int>(down * 9 + 0.3 * Wobble(column / 14.0, seed + 4));
			if (row == top || column == static_cast<int>(x - left))
				tone = std::min(5, tone + 1);
			else if (slope == 0 && (layer % 3 == 1 || Wobble(column / 2.5, seed + 5) > 0.6))
				tone = std::max(1, tone - 1);
			picture.Set(column, row, ramp[tone]);
		}
	}
}

// Fills the columns of the whole picture down to its lower border, so what lies behind has to be
// drawn first. `base` is the level of the dune's feet, not the end of the filling.
void Landscape::Dune(
	double x, double top, double leftWidth, double rightWidth, int base, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	const double height = base - top;
	for (int column = 0; column < picture.Width(); column++) {
		const double away = column < x ? (x - column) / leftWidth : (column - x) / rightWidth;
		// The flank is hollow: halfway to the foot it has a third of the height (0.5 to the power
		// 1.6 is 0.33). Beyond the foot the ground goes on sinking by 8 pixels for each further
		// width.
		const double crest = base - height * std::pow(std::max(0.0, 1 - away), 1.6) + 8 * std::max(0.0, away - 1);
		for (int row = static_cast<int>(std::lround(crest)); row < picture.Height(); row++) {
			// The edge between light and shadow winds down from the peak.
			const double down = (row - top) / std::max(20.0, height);
			const double edge = x + rightWidth * (0.13 * down + 0.045 * std::sin(down * 5.5));
			const double shadowEnd = x + rightWidth * (0.55 + 0.35 * down);
			const double below = row - crest;
			if (column > edge && column < shadowEnd) {
				// The shadow is darkest next to its edge and a tone lighter more than 14 pixels
				// in. That border moves to the right with depth.
				const double into = column - edge - 60 * down - 8 * Wobble(row / 9.0, seed + 3);
				picture.Set(column, row, ramp[below < 1.5 ? 3 : into > 14 ? 2 : 1]);
				continue;
			}
			const bool rim = below < 2 || (column <= edge && edge - column < 2);
			int tone = rim ? 5 : below < 9 + 5 * Wobble(column / 30.0, seed) ? 4 : 3;
			// Wind ripples, which lie further apart toward the viewer. Adding the ripple's number
			// to the noise makes each of them break off at other places.
			const double ripple = below + 2 * Wobble(column / 50.0, seed + 1), gap = 7 + down * 4;
			if (tone == 3 && std::fmod(ripple, gap) < 1 &&
				Wobble(column / 26.0 + std::floor(ripple / gap) * 3.7, seed + 2) > 0.15)
				tone = 4;
			picture.Set(column, row, ramp[tone]);
		}
	}
}

void Landscape::Pool(double x, double y, double width, const char *rampName) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	// Half the height of the ellipse, despite its name: a pool 100 wide is about 26 high.
	const double height = width * 0.13;
	for (int row = static_cast<int>(y - height); row <= y + height; row++)
		for (int column = static_cast<int>(x - width / 2); column <= x + width / 2; column++) {
			const double v = (row + 0.5 - y) / height;
			const double away = std::hypot((column + 0.5 - x) / width * 2, v);
			// The far rim is dark and the near one bright, with a shaded strip under the far bank.
			// Ripples are dashes 7 pixels long, one in five, which move 14 pixels to the left from
			// row to row.
			if (away < 1)
				picture.Set(column, row,
					ramp[away > 0.86                     ? v < 0 ? 1 : 5
							: v < -0.45                  ? 2
							: (column / 7 + row * 2) % 5 ? 3
														 : 4]);
		}
}

void Landscape::Stars(int count, int height, int seed) {
	for (int i = 0; i < count; i++) {
		const int x = static_cast<int>(Chance(i, seed) * picture.Width());
		// The power moves stars upward, and below they are fainter too, so the sky thins out
		// toward the horizon.
		const int y = static_cast<int>(std::pow(Chance(i, seed + 1), 1.4) * height);
		const double bright = Chance(i, seed + 2);
		picture.Blend(x, y, WithOpacity(white, 0.3 + 0.6 * bright * (1 - 0.6 * y / height)));
		// About one star in twenty is bright enough for a small cross.
		if (bright < 0.95)
			continue;
		for (const auto &[dx, dy] : {std::pair(-1, 0), {1, 0}, {0, -1}, {0, 1}})
			picture.Blend(x + dx, y + dy, WithOpacity(white, 0.4));
	}
}

void Landscape::Aurora(const Contour &foot, double height, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	for (int x = 0; x < picture.Width(); x++) {
		// Each fold of the curtains has a length of its own.
		const double fold = std::floor((x + 3 * Wobble(x / 9.0, seed)) / 4);
		const double length =
			height * (0.55 + 0.3 * Wobble(fold / 3, seed + 1) + 0.25 * Chance(static_cast<int>(fold), seed));
		const double strength = std::clamp(0.75 + 0.7 * Wobble(x / 45.0, seed + 2), 0.0, 1.0);
		for (int up = 0; up < length; up++) {
			const double share = up / length;
			// `share` stays below 1, so steps run from 0 to 4. Opacity falls with them from 0.62
			// to 0.14, and the tone from 4 to 1 above a foot of two bright pixels.
			const int step = static_cast<int>(share * 5);
			picture.Blend(x, static_cast<int>(foot.At(x)) - up,
				WithOpacity(ramp[up < 2 ? 5 : std::max(1, 4 - step)], strength * (0.62 - 0.12 * step)));
		}
	}
}

void Landscape::Mountain(double x, double top, double leftWidth, double rightWidth, int base, const char *rampName,
	const char *snowRamp, double snow, int seed) {
	// In this method `white` is the ramp of the snow and hides the colour of that name, which
	// Stars uses.
	const Ramp &rock = _arguments.FindRamp(rampName), &white = _arguments.FindRamp(snowRamp);
	const double height = base - top;
	// Where ridges and gullies run, from the left foot (-1) over the peak (0) to the right foot (1).
	constexpr struct {
		double from;
		int tone;
	} facets[] = {
		{-2, 3}, {-0.80, 2}, {-0.66, 4}, {-0.42, 3}, {-0.30, 4}, {0.02, 2}, {0.30, 3}, {0.40, 1}, {0.74, 2}, {0.86, 1}};
	for (int row = static_cast<int>(top); row < base; row++) {
		const double down = row - top + 1, share = down / height;
		// Slopes are steeper near the peak than at the foot.
		const double spread = 0.72 * share + 0.28 * share * share;
		// The ragged border fades in over the first eight rows, so that the peak stays at x.
		const double left = leftWidth * spread + 2.5 * Wobble(down / 5, seed) * std::min(1.0, down / 8);
		const double right = rightWidth * spread + 2.5 * Wobble(down / 5, seed + 1) * std::min(1.0, down / 8);
		for (int column = static_cast<int>(x - left); column <= x + right; column++) {
			const double side = column + 0.5 - x;
			const double across = side < 0 ? side / std::max(left, 1.0) : side / std::max(right, 1.0);
			int tone = 3;
			// The last facet whose border lies to the left of the pixel wins, so the table must
			// stay in ascending order. Borders sway with the height, by noise of their own.
			for (int i = 0; i < static_cast<int>(std::size(facets)); i++) {
				const double sway = Wobble(down / 7 + i * 5, seed + 2) * 0.13 + Wobble(down / 3, seed + 3 + i) * 0.04;
				if (across > facets[i].from + sway)
					tone = facets[i].tone;
			}
			// `snow` is the share of the height that snow reaches down to, roughly: with 0.5 the
			// line wanders between 0.13 and 0.68. As `share` is above 0 in the first row already,
			// 0 gives a bare mountain.
			const double line =
				snow * (0.8 + 0.35 * Wobble(across * 7, seed + 30) + 0.2 * Wobble(across * 19, seed + 31));
			picture.Set(column, row, share < line ? white[std::min(tone + 1, 5)] : rock[tone]);
		}
	}
}

// `foot` is the lower end of the tree and `size` its width. A round tree is as high as wide, a
// pine 1.75 times as high. `brighter` acts on round trees alone.
void Landscape::DrawTree(
	Tree kind, double x, double foot, double size, const char *rampName, int seed, double brighter) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	if (kind == Tree::Round) {
		const double radius = size / 2, middle = foot - radius;
		for (int row = static_cast<int>(middle - radius) - 1; row <= foot + 1; row++)
			for (int column = static_cast<int>(x - radius) - 1; column <= x + radius + 1; column++) {
				const double u = (column + 0.5 - x) / radius, v = (row + 0.5 - middle) / radius;
				const double angle = std::atan2(v, u);
				// Small teeth along the outline, at most 0.8 pixels deep. Small trees go without,
				// as they would look frayed.
				const double leaves =
					size > 12 ? std::min(0.08, 0.8 / radius) * std::sin(radius * 2 * angle + seed) : 0;
				const double rim =
					1 + 0.10 * std::sin(5 * angle + seed) + 0.06 * std::sin(9 * angle + 2 * seed) + leaves;
				if (std::hypot(u, v) > rim || !picture.Contains(column, row))
					continue;
				// Lumps of leaves keep the tree from looking like a ball.
				double lumps = 0.20 * std::sin(u * 4.2 + seed) * std::sin(v * 4.6 + seed * 1.7);
				if (size > 12)
					lumps += 0.2 * (Chance((column + row % 2) / 2 + row / 2 * 600, seed) - 0.5);
				const double light = -0.55 * u - 0.75 * v + lumps + brighter;
				const int tone = light > 0.72 ? 5 : light > 0.28 ? 4 : light > -0.22 ? 3 : light > -0.62 ? 2 : 1;
				picture.Set(column, row, ramp[tone]);
			}
		return;
	}
	// Tiers of branches, each hanging over the one below it.
	const double height = size * 1.75;
	const int tiers = std::clamp(static_cast<int>(height / 9), 2, 7);
	// The half pitch makes the lowest tier end exactly at the foot. A size of 24 gives a height of
	// 42 and 4 tiers, 9.3 apart and 14 deep, so each covers part of the next.
	const double pitch = height / (tiers + 0.5), deep = pitch * 1.5;
	// From the lowest tier up, because upper ones have to cover it.
	for (int tier = tiers - 1; tier >= 0; tier--) {
		const double top = foot - height + tier * pitch, widest = size / 2 * (0.3 + 0.7 * (tier + 1) / tiers);
		for (int row = static_cast<int>(top); row <= top + deep; row++)
			for (int column = static_cast<int>(x - widest) - 1; column <= x + widest; column++) {
				const double u = (column + 0.5 - x) / widest, down = (row + 0.5 - top) / deep;
				// The lower hem is wavy and ends between 60 and 100 percent of the tier's depth.
				const double hem = 0.8 + 0.2 * std::sin(u * widest * 1.3 + tier * 2 + seed);
				if (std::abs(u) > std::pow(std::max(0.0, down), 0.8) + 0.06 || down < 0 || down > hem ||
					!picture.Contains(column, row))
					continue;
				// Snow lies deeper on the left. It is set after the dark hem and replaces it where
				// both meet.
				const double snow = 0.52 - 0.3 * u + 0.16 * std::sin(u * widest * 0.9 + tier * 3 + seed);
				int tone = down > hem - 0.22 ? 1 : u < -0.25 ? 4 : u < 0.2 ? 3 : 2;
				if (kind == Tree::SnowyPine && down < snow)
					tone = u < 0.3 ? 5 : 4;
				picture.Set(column, row, ramp[tone]);
			}
	}
}

void Landscape::Forest(
	const Contour &crest, int rows, Tree kind, double size, double growth, const char *ramp, int seed) {
	double down = 0;
	// Must add up the same steps as the loop below, or the dark backing won't fit the rows. Size
	// 20, growth 0.1 and 3 rows give 11 + 12.1 + 13.2 = 36.3.
	for (int row = 0; row < rows; row++)
		down += size * (1 + growth * row) * 0.55;
	// The dark between the trees
	for (int x = 0; x < picture.Width(); x++)
		picture.Fill(
			x, static_cast<int>(crest.At(x)), 1, static_cast<int>(down + size * 0.4), _arguments.FindRamp(ramp)[1]);
	down = 0;
	for (int row = 0; row < rows; row++) {
		const double now = size * (1 + growth * row);
		const double step = now * (kind == Tree::Round ? 0.72 : 0.62);
		// Begins and ends beyond the picture, so that crowns reach in at both sides. The step has
		// to be above 0 for the loop to end.
		for (int i = -1; i * step < picture.Width() + now; i++) {
			// Gives each tree a number of its own as long as a row has fewer than 1000.
			const int number = row * 1000 + i;
			const double x = (i + 0.8 * Chance(number, seed) + (row % 2) * 0.5) * step;
			const double own = now * (0.75 + 0.5 * Chance(number, seed + 1));
			const double foot = crest.At(x) + down + now * 0.35 * Chance(number, seed + 2) + now * 0.4;
			// The seed of the shape is one of 40, from 0 to 39.
			DrawTree(kind, x, foot, own, ramp, static_cast<int>(Chance(number, seed + 3) * 40));
		}
		down += now * 0.55;
	}
}

void Landscape::Ground(const Contour &crest, const char *rampName, int seed, double strokes) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	double highest = picture.Height();
	for (int x = 0; x < picture.Width(); x++) {
		const double top = crest.At(x);
		// y grows downward, so the smallest value is the highest point.
		highest = std::min(highest, top);
		for (int y = static_cast<int>(top); y < picture.Height(); y++)
			picture.Set(x, y, ramp[y < top + 1 ? 5 : y < top + 3 ? 4 : 3]);
	}
	const double depth = picture.Height() - highest;
	// One stroke for 260 pixels of the area below the highest point, multiplied by `strokes`.
	const int count = static_cast<int>(depth * picture.Width() / 260 * strokes);
	for (int i = 0; i < count; i++) {
		// 0 is far and 1 near. Strokes get longer toward the viewer, and thick ones begin past
		// 0.6.
		const double near = std::pow(Chance(i, seed), 0.8);
		const int x = static_cast<int>(Chance(i, seed + 1) * (picture.Width() + 40)) - 20;
		const int y = static_cast<int>(highest + 6 + near * depth);
		const int length = 4 + static_cast<int>(near * 22 * (0.4 + Chance(i, seed + 2)));
		const int thick = near > 0.6 && Chance(i, seed + 3) > 0.5 ? 2 : 1;
		const Color color = ramp[Chance(i, seed + 4) > 0.45 ? 4 : 2];
		for (int part = 0; part < thick; part++)
			for (int column = x + part * 3; column < x + length - part * 2; column++)
				if (y + part > crest.At(column) + 4)
					picture.Set(column, y + part, color);
	}
}

void Landscape::Crown(double x, double y, double width, double height, double leaves, const char *ramp, int seed) {
	// Enough clumps to cover the area about two and a half times: 156 for 100 x 60 with leaves of
	// 10.
	const int count = static_cast<int>(width * height / (leaves * leaves) * 2.6);
	for (int i = 0; i < count; i++) {
		// Clumps drawn later are brighter, and so are those at the top left.
		const double angle = Chance(i, seed) * 6.2831853, out = std::sqrt(Chance(i, seed + 1));
		const double u = std::cos(angle) * out, v = std::sin(angle) * out;
		const double order = static_cast<double>(i) / count;
		const double brighter = -0.55 + 0.75 * order - 0.25 * u - 0.35 * v;
		const double size = leaves * (0.7 + 0.6 * Chance(i, seed + 2));
		// DrawTree wants the foot of a tree, so half the size is added to the clump's centre.
		DrawTree(Tree::Round, x + u * width / 2, y + v * height / 2 + size / 2, size, ramp, i % 40, brighter);
	}
}

// `foot` must lie below `top`, because the height is a divisor.
void Landscape::Trunk(double x, int top, int foot, double width, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	for (int row = top; row <= foot; row++) {
		const double down = static_cast<double>(row - top) / (foot - top);
		// The eighth power is close to 0 until shortly above the ground, then flares the trunk to
		// 1.85 times its half width at the foot.
		const double half = width / 2 * (0.8 + 0.15 * down + 0.9 * std::pow(down, 8));
		const double lean = 2.5 * Wobble(down * 2.5, seed);
		for (int column = static_cast<int>(x + lean - half); column <= x + lean + half; column++) {
			const double u = (column + 0.5 - x - lean) / half;
			// Roots reach into the grass.
			if (foot - row < 5 * (0.5 - 0.5 * std::cos(u * 9 + 1)) + 2 * std::abs(u) - 1)
				continue;
			// Bark runs in strips that shift now and then.
			const int strip = static_cast<int>(std::floor((u + 1) * 4 + 0.7 * Wobble(row / 9.0, seed + 1)));
			// A crack takes up the left third of a strip and makes it one tone darker. The 8 keeps
			// fmod's argument positive for u slightly below -1 and doesn't change the fraction.
			const bool crack = Wobble(row / 6.0 + strip * 7, seed + 2) > 0.25 && std::fmod((u + 1) * 4 + 8, 1) < 0.35;
			const int tone = u < -0.78 ? 4 : u < -0.15 ? 3 : u < 0.5 ? 2 : 1;
			picture.Set(column, row, ramp[std::max(0, tone - crack)]);
		}
	}
}

// Both contours are read by row here, not by column: they give the path's middle and width at a
// height.
void Landscape::Path(const Contour &middle, const Contour &width, int from, int to, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	for (int row = from; row < to; row++) {
		const double half = width.At(row) / 2, centre = middle.At(row);
		const double left = centre - half + 0.18 * half * Wobble(row / 4.0, seed);
		const double right = centre + half + 0.18 * half * Wobble(row / 4.0, seed + 1);
		for (int column = static_cast<int>(left); column < right; column++) {
			const double edge = std::min(column - left, right - column);
			const int tone = column - left < 1 ? 1 : edge < half * 0.18 ? 2 : 3;
			picture.Set(column, row, ramp[tone]);
		}
	}
	// Stones and footprints
	const int count = (to - from) * 2;
	for (int i = 0; i < count; i++) {
		// The root gathers marks toward `to`, the near end: half of them fall into the last 29
		// percent of the rows.
		const int row = from + static_cast<int>(std::sqrt(Chance(i, seed + 2)) * (to - from));
		const double half = width.At(row) / 2;
		const int x = static_cast<int>(middle.At(row) + (Chance(i, seed + 3) * 1.5 - 0.8) * half);
		const int length = 1 + static_cast<int>(half * 0.22 * Chance(i, seed + 4));
		picture.Fill(x, row, length, 1, ramp[Chance(i, seed + 5) > 0.5 ? 4 : 2]);
	}
}

void Landscape::Water(const Contour &shore, const Contour &end, const char *rampName, int seed) {
	const Ramp &ramp = _arguments.FindRamp(rampName);
	for (int x = 0; x < picture.Width(); x++) {
		const int top = static_cast<int>(shore.At(x)), bottom = static_cast<int>(end.At(x));
		// A dark line under the far shore, then a shaded strip, and a bright line at the near end.
		for (int y = top; y < bottom; y++)
			picture.Set(x, y, ramp[y == top ? 1 : y < top + 3 ? 2 : y == bottom - 1 ? 5 : 3]);
	}
	for (int i = 0; i < 70; i++) {
		const int x = static_cast<int>(Chance(i, seed) * picture.Width());
		const int top = static_cast<int>(shore.At(x)), bottom = static_cast<int>(end.At(x));
		const int y = top + 2 + static_cast<int>(Chance(i, seed + 1) * (bottom - top - 3));
		const int length = 3 + static_cast<int>(Chance(i, seed + 2) * 12);
		for (int column = x; column < x + length; column++)
			if (y > shore.At(column) + 1 && y < end.At(column) - 2)
				picture.Set(column, y, ramp[i % 3 ? 4 : i % 2 ? 5 : 2]);
	}
}

void Landscape::Glitter(double x, int top, int bottom, double width, const char *color, int seed) {
	for (int row = top; row < bottom; row++)
		for (int i = 0; i < 3; i++) {
			const double share = static_cast<double>(row - top) / (bottom - top);
			// Both length and spread grow downward, so the reflection widens toward the viewer.
			// About a third of the pieces are left out by the test below.
			const double length = width * (0.25 + 0.5 * Chance(row * 3 + i, seed)) * (0.5 + share) * 0.5;
			const double left = x + width * (Chance(row * 3 + i, seed + 1) - 0.5) * (0.4 + share) - length / 2;
			if (Chance(row * 3 + i, seed + 2) > 0.35)
				picture.Fill(static_cast<int>(left), row, static_cast<int>(length) + 1, 1, _arguments.FindColor(color));
		}
}

void Landscape::Shadow(double x, double foot, double width, double strength) {
	const double height = std::max(1.5, width * 0.11);
	for (int row = static_cast<int>(foot - height); row <= foot + height; row++)
		for (int column = static_cast<int>(x - width / 2); column <= x + width / 2; column++)
			if (std::hypot((column + 0.5 - x) / width * 2, (row + 0.5 - foot) / height) < 1)
				picture.Blend(column, row, WithOpacity(shadow, strength));
}

void Landscape::Thing(const char *sprite, int x, int foot, bool mirrored, int frame) {
	const Picture &drawing = _arguments.FindDrawing(sprite, frame);
	// Comes first, so that the drawing stands on its shadow. It is moved to the right, away from
	// the light.
	Shadow(x + drawing.Width() * 0.12, foot, drawing.Width() * 0.95);
	// The 1 puts the drawing's last row on `foot`: with height 20 and foot 100 it covers rows 81
	// to 100.
	picture.Draw(mirrored ? drawing.Mirrored() : drawing, x - drawing.Width() / 2, foot - drawing.Height() + 1);
}

void Landscape::Scatter(
	std::initializer_list<const char *> sprites, const Contour &crest, int count, int seed, const Contour &clear) {
	struct Plant {
		int foot, x, kind;
	};
	std::vector<Plant> plants;
	for (int i = 0; i < count; i++) {
		const int x = static_cast<int>(Chance(i, seed) * picture.Width());
		const double top = crest.At(x) + 6;
		// Plants get denser toward the viewer. Feet may lie up to 3 rows below the picture, which
		// cuts such plants off.
		const int foot = static_cast<int>(top + std::sqrt(Chance(i, seed + 1)) * (picture.Height() + 4 - top));
		// Keeps a strip around `clear` free, which is read by row and widens toward the viewer: 50
		// rows below `top` it reaches 38 pixels to each side. Plants within it are dropped, so
		// there may be fewer than `count`.
		if (std::abs(x - clear.At(foot)) > 8 + (foot - top) * 0.6)
			plants.push_back({foot, x, static_cast<int>(Chance(i, seed + 2) * sprites.size())});
	}
	// Plants with a lower foot are nearer and must cover those behind. x settles ties, so that the
	// order is fixed.
	std::ranges::sort(plants, {}, [](const Plant &plant) { return std::pair(plant.foot, plant.x); });
	for (const Plant &plant : plants) {
		const Picture &drawing = _arguments.FindDrawing(sprites.begin()[plant.kind]);
		picture.Draw(drawing, plant.x - drawing.Width() / 2, plant.foot - drawing.Height() + 1);
	}
}

void Landscape::Smoke(double x, double y, const char *color, int seed) {
	for (int i = 0; i < 9; i++) {
		// Puffs grow from 1.2 to 5.6 as they rise, drift to the right ever faster, up to 22
		// pixels, and fade from 0.75 to 0.19. They overlap, so the smoke is denser than a single
		// puff.
		const double radius = 1.2 + i * 0.55;
		const double left = x + i * i * 0.35 + 2 * Wobble(i * 0.8, seed), top = y - i * 4.6;
		for (int row = static_cast<int>(top - radius); row <= top + radius; row++)
			for (int column = static_cast<int>(left - radius); column <= left + radius; column++)
				if (std::hypot(column + 0.5 - left, row + 0.5 - top) < radius)
					picture.Blend(column, row, WithOpacity(_arguments.FindColor(color), 0.75 - i * 0.07));
	}
}

// `flat` scales the height of the glow: 1 gives a circle, 0.5 an ellipse half as high. It is a
// divisor, so it must not be 0.
void Landscape::Glow(double x, double y, double radius, const char *color, double strength, double flat) {
	constexpr int steps = 3;
	for (int row = static_cast<int>(y - radius * flat); row <= y + radius * flat; row++)
		for (int column = static_cast<int>(x - radius); column <= x + radius; column++) {
			// The seed differs between the halves, so that the left and right rims aren't mirror
			// images.
			const double ragged = 1 + 0.05 * Wobble(row / 2.0, column > x ? 1 : 2);
			const double near = 1 - std::hypot(column + 0.5 - x, (row + 0.5 - y) / flat) / radius * ragged;
			// Rounding up leaves three rings instead of a smooth fade: 0.4 becomes two thirds of
			// the strength.
			if (near > 0)
				picture.Blend(
					column, row, WithOpacity(_arguments.FindColor(color), strength * std::ceil(near * steps) / steps));
		}
}

} // namespace forge
