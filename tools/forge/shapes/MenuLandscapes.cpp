// The landscapes behind the menu, calm in the middle, where logo and buttons stand.
#include "shapes/Landscape.h"

#include <tuple>

namespace forge {

namespace {

using Tree = Landscape::Tree;

// The calls run from far to near, and each covers what earlier ones left at the same pixels, so
// their order is the depth of the scene. `land` keeps a reference to `arguments`, but no word is
// read from it here.
Picture DrawForestVillage(ShapeArguments &arguments) {
	Landscape land(arguments, 512, 240);
	land.Sky({{0, "menu-day.0"}, {22, "menu-day.1"}, {44, "menu-day.2"}, {66, "menu-day.3"}, {86, "menu-day.4"},
		{104, "menu-day.5"}});
	land.Cloud(385, 118, 170, 84, "menu-cloud", 3);
	land.Cloud(210, 112, 100, 30, "menu-cloud", 8);
	land.Cloud(448, 34, 60, 13, "menu-cloud", 5);
	land.Mountain(70, 78, 80, 90, 140, "menu-peak", "menu-peak-snow", 0.4, 1);
	land.Mountain(215, 88, 70, 80, 140, "menu-peak", "menu-peak-snow", 0.3, 2);
	// The highest peak comes after its two neighbours and overlaps both: it spans columns 60 to
	// 235, they span -10 to 160 and 145 to 295. The bases at row 140 end up behind the hill, whose
	// crest runs through points at rows 119 to 134.
	land.Mountain(150, 62, 90, 85, 140, "menu-peak", "menu-peak-snow", 0.5, 3);
	land.Mountain(490, 84, 90, 70, 140, "menu-peak", "menu-peak-snow", 0.35, 4);
	land.Forest({{0, 118}, {120, 124}, {260, 116}, {400, 126}, {512, 114}}, 3, Tree::Round, 7, 0.1, "menu-wood-far", 1);

	// The hill of the windmill
	land.Ground({{0, 130}, {120, 134}, {260, 127}, {320, 128}, {395, 119}, {450, 122}, {512, 126}}, "menu-hill", 4);
	land.Thing("menu-windmill", 394, 125);
	land.Forest(
		{{0, 136}, {90, 130}, {230, 138}, {300, 148}, {420, 156}, {512, 140}}, 2, Tree::Round, 10, 0.2, "menu-wood", 2);

	// The village at the foot of the hill
	const Contour meadow{{0, 166}, {130, 166}, {260, 160}, {400, 158}, {512, 162}};
	land.Ground(meadow, "menu-meadow", 4);
	// Both lines end at (244, 168), which closes the lake to a point there. At the left border it
	// is 22 rows high, from 152 to 174.
	land.Water(
		{{0, 152}, {140, 151}, {220, 158}, {244, 168}}, {{0, 174}, {120, 176}, {214, 171}, {244, 168}}, "menu-lake", 3);
	// Unlike in the crests above, the first number of a point is a row and the second a column: at
	// row 160 the middle is column 392, at row 240 it is 236. Scatter takes the same line to keep
	// plants off the path.
	const Contour way{{160, 392}, {170, 384}, {182, 350}, {196, 296}, {214, 262}, {240, 236}};
	land.Path(way, {{160, 5}, {172, 9}, {200, 26}, {240, 66}}, 162, 240, "menu-path", 2);
	land.Scatter(
		{"menu-tuft", "menu-tuft", "menu-daisy", "menu-poppy", "menu-tuft", "menu-buttercup"}, meadow, 190, 3, way);
	// Smoke goes before its house, which then covers it wherever the two overlap.
	land.Smoke(347, 134, "menu-cloud.4", 2);
	land.Thing("menu-gable-house", 340, 172);
	land.Thing("menu-cottage", 420, 171);
	land.DrawTree(Tree::Round, 470, 176, 24, "menu-wood", 3);
	land.Thing("menu-well", 384, 188);
	land.Smoke(487, 150, "menu-cloud.4", 5);
	land.Thing("menu-gable-house", 480, 190, true);

	// An old tree in the foreground
	land.Shadow(120, 221, 130);
	// The trunk begins at row 60, and the leaves painted after it have their feet at rows 24 to
	// 94, so they hide its upper end. Each mass also uses its x as the seed, so moving one
	// sideways changes its seed too.
	land.Trunk(92, 60, 220, 24, "wood", 3);
	// Its leaves from back to front; the first three masses fill the gaps between the others.
	for (const auto &[x, foot, size, brighter] :
		{std::tuple(88, 80, 80, -1.2), {46, 59, 24, -1.2}, {128, 62, 40, -1.2}, {50, 32, 46, 0.1}, {126, 34, 46, -0.1},
			{88, 24, 48, 0.05}, {28, 60, 42, 0.05}, {148, 62, 40, -0.25}, {66, 56, 46, 0.1}, {110, 58, 46, -0.1},
			{44, 82, 38, -0.15}, {132, 86, 40, -0.35}, {70, 90, 36, -0.3}, {102, 94, 38, -0.35}, {88, 76, 42, -0.1}})
		land.DrawTree(Tree::Round, x, foot, size, "menu-leaves", x, brighter);
	land.Crown(16, 226, 100, 46, 13, "menu-leaves", 6);
	land.Crown(500, 234, 90, 44, 13, "menu-leaves", 7);
	land.Thing("player-gaiani", 268, 208, false, 1);
	land.Thing("player-crimza", 246, 219, false, 3);
	return land.picture;
}
// The usage is empty and no argument is read, so any word between the brackets makes DrawShape
// fail.
const Shape forestVillage{"forest-village", "", DrawForestVillage};

Picture DrawDesertSunset(ShapeArguments &arguments) {
	Landscape land(arguments, 512, 240);
	// Set this before the first thing that casts a shadow, since pixels already painted keep their
	// colour.
	land.shadow = arguments.FindColor("menu-dune.0");
	land.Sky({{0, "menu-dusk.0"}, {18, "menu-dusk.1"}, {38, "menu-dusk.2"}, {58, "menu-dusk.3"}, {76, "menu-dusk.4"},
		{92, "menu-dusk.5"}, {108, "menu-dusk-low.4"}, {122, "menu-dusk-low.5"}});
	land.Glow(128, 114, 46, "menu-dusk-low.4", 0.5);
	land.Disc(128, 114, 22, "menu-dusk-low.5");
	land.Disc(128, 114, 20, "menu-cloud.5");
	land.Streak(300, 34, 190, 6, "menu-dusk-cloud", 1);
	land.Streak(70, 58, 170, 6, "menu-dusk-cloud", 2);
	land.Streak(410, 68, 200, 8, "menu-dusk-cloud", 3);
	land.Streak(230, 86, 130, 4, "menu-dusk-cloud", 4);
	land.Streak(100, 104, 110, 3, "menu-dusk-cloud", 5);
	// The mesas' bases, at rows 150 and 160, lie below the ground's crest at 146 to 148. The
	// ground is painted afterwards and hides their feet.
	land.Mesa(30, 108, 70, 150, "menu-mesa-far", 1);
	land.Mesa(216, 116, 46, 150, "menu-mesa-far", 2);
	land.Mesa(300, 104, 60, 150, "menu-mesa-far", 3);
	land.Mesa(470, 84, 90, 160, "menu-mesa", 4);
	land.Mesa(408, 112, 24, 160, "menu-mesa", 5);
	land.Ground({{0, 146}, {512, 148}}, "menu-dune-far", 3, 0.3);
	land.Dune(96, 134, 190, 200, 172, "menu-dune-far", 1);
	land.Dune(330, 136, 170, 260, 172, "menu-dune-far", 2);
	land.Thing("menu-temple", 380, 168);
	land.Dune(250, 160, 220, 160, 196, "menu-dune-mid", 3);
	land.Dune(500, 166, 200, 160, 200, "menu-dune-mid", 4);
	land.Pool(352, 193, 60, "menu-dusk-pool");
	land.Thing("menu-palm", 316, 194);
	land.Thing("menu-palm-small", 334, 200);
	land.Dune(150, 184, 260, 330, 236, "menu-dune", 5);
	land.Thing("menu-ribs", 408, 224);
	land.Thing("menu-tent", 88, 212);
	// The light goes onto the sand before the fire and the players, so they stand in front of it
	// untinted. The tent, 36 columns away and within the radius of 46, is already there to catch
	// it.
	land.Glow(124, 217, 46, "menu-dusk-low.4", 0.4, 0.35);
	land.Thing("menu-campfire", 124, 218);
	land.Thing("player-skyzar", 108, 222);
	land.Thing("player-rockyfaz", 141, 221, true);
	land.Thing("menu-cactus", 56, 236);
	return land.picture;
}
const Shape desertSunset{"desert-sunset", "", DrawDesertSunset};

Picture DrawSnowyNight(ShapeArguments &arguments) {
	Landscape land(arguments, 512, 240);
	land.Sky({{0, "menu-night.0"}, {26, "menu-night.1"}, {52, "menu-night.2"}, {76, "menu-night.3"},
		{96, "menu-night.4"}, {114, "menu-night.5"}});
	land.Stars(260, 130, 5);
	land.Aurora({{0, 62}, {90, 84}, {200, 58}, {300, 82}, {410, 56}, {512, 76}}, 52, "menu-aurora", 3);
	land.Glow(112, 40, 34, "menu-night.5", 0.3);
	land.Disc(112, 40, 15, "menu-night-snow.5");
	// The spots stay inside the moon's radius of 15: this one lies 5 from the centre and has a
	// radius of 4, so it reaches 9.
	land.Disc(116, 43, 4, "menu-night-snow.4");
	land.Disc(107, 35, 3, "menu-night-snow.4");
	land.Disc(109, 46, 2, "menu-night-snow.4");
	land.Mountain(40, 92, 80, 90, 150, "menu-night-far", "menu-night-far-snow", 0.8, 11);
	land.Mountain(250, 98, 80, 80, 150, "menu-night-far", "menu-night-far-snow", 0.8, 12);
	land.Mountain(500, 88, 80, 90, 150, "menu-night-far", "menu-night-far-snow", 0.8, 13);
	land.Mountain(160, 72, 100, 90, 158, "menu-night-peak", "menu-night-peak-snow", 0.7, 14);
	land.Mountain(330, 88, 70, 80, 158, "menu-night-peak", "menu-night-peak-snow", 0.7, 16);
	land.Mountain(410, 60, 110, 110, 158, "menu-night-peak", "menu-night-peak-snow", 0.7, 15);
	land.Forest(
		{{0, 142}, {130, 150}, {260, 146}, {390, 150}, {512, 142}}, 3, Tree::Pine, 7, 0.15, "menu-night-wood", 1);
	land.Ground({{0, 158}, {130, 164}, {260, 159}, {400, 163}, {512, 157}}, "menu-night-snow-floor", 4, 0.5);
	land.Water({{0, 180}, {60, 176}, {190, 177}, {240, 187}}, {{0, 204}, {90, 206}, {190, 198}, {240, 187}},
		"menu-night-ice", 3);
	// Column 112 is the moon's, so the two must move together.
	land.Glitter(112, 180, 202, 24, "menu-night-ice.5", 4);
	// The first entry spells out std::tuple so that the type of the bare braces after it can be
	// deduced.
	for (const auto &[x, foot, size] : {std::tuple(322, 178, 14), {336, 183, 18}, {452, 182, 20}, {474, 190, 26}})
		land.DrawTree(Tree::SnowyPine, x, foot, size, "menu-night-pine", x);
	land.Path({{194, 393}, {204, 380}, {218, 330}, {240, 262}}, {{194, 7}, {210, 15}, {240, 44}}, 194, 240,
		"menu-night-trail", 5);
	land.Glow(386, 199, 52, "menu-night-lamp.4", 0.75, 0.3);
	land.Smoke(404, 146, "menu-night-peak-snow.4", 2);
	land.Thing("menu-cabin", 388, 196);
	land.Glow(349, 213, 26, "menu-night-lamp.4", 0.75, 0.3);
	land.Thing("menu-lantern", 346, 213);
	land.Thing("menu-snowman", 432, 208);
	land.Thing("player-atlantia", 318, 226, false, 3);
	// Feet at rows 240 to 256 lie below the picture's last row, 239, which brings these trees
	// close to the viewer. They stand at columns up to 96 and from 446 on, which leaves the middle
	// open.
	for (const auto &[x, foot, size] :
		{std::tuple(58, 226, 42), {24, 240, 56}, {96, 246, 46}, {478, 244, 54}, {446, 256, 40}})
		land.DrawTree(Tree::SnowyPine, x, foot, size, "menu-night-pine", x);
	return land.picture;
}
const Shape snowyNight{"snowy-night", "", DrawSnowyNight};

} // namespace

} // namespace forge
