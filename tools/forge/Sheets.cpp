/*
 * Writes PNG sheets that show pictures side by side. WriteSheets first draws the view files, each
 * as rows of pictures or as a Screen. Without a filter it then makes contact sheets for each
 * folder of pictures; with one, it gathers the matching sprites and pictures on sheets of two
 * scales. A ContactSheet fills its pages from left to right and top to bottom and writes a page
 * when the next panel does not fit, so its user must call Finish after the last Add.
 */
#include "Sheets.h"

#include "Output.h"
#include "Screen.h"

#include <algorithm>
#include <cstdio>

namespace forge {

namespace {

void WriteSheet(const std::filesystem::path &file, const Picture &picture) {
	WriteIfChanged(file, EncodePng(picture));
	std::printf("%s\n", file.c_str());
}

// Draws a view that begins with `sheet SCALE RAMP`: rows of pictures.
Picture DrawRows(const Art &art, std::span<const Line> lines) {
	constexpr int gap = 3;
	std::vector<std::vector<Picture>> rows;
	int width = 0, height = gap;
	// The first pass draws the pictures and measures the sheet, whose size must be known before
	// anything can be laid on it. Pictures 16 and 8 pixels wide give a row of 3 + 19 + 11 = 33.
	for (const Line &line : lines.subspan(1)) {
		if (line.words.empty())
			continue;
		if (line.words[0] != "row")
			Fail(line.place, "unknown first word '" + line.words[0] + "'");
		int rowWidth = gap, rowHeight = 0;
		rows.emplace_back();
		for (std::size_t i = 1; i < line.words.size(); i++)
			for (Picture &picture : art.Draw(line.place, line.words[i])) {
				rowWidth += picture.Width() + gap;
				rowHeight = std::max(rowHeight, picture.Height());
				rows.back().push_back(std::move(picture));
			}
		width = std::max(width, rowWidth);
		height += rowHeight + gap;
	}
	const Line &head = lines[0];
	Picture sheet(width, height, art.ramps.Find(head.place, head.Word(2, "ramp"))[3]);
	int top = gap;
	// This pass must step by the same gaps and row heights as the measuring one, or the pictures
	// would not fit the sheet.
	for (const std::vector<Picture> &row : rows) {
		int left = gap, rowHeight = 0;
		for (const Picture &picture : row) {
			sheet.Draw(picture, left, top);
			left += picture.Width() + gap;
			rowHeight = std::max(rowHeight, picture.Height());
		}
		top += rowHeight + gap;
	}
	return sheet.Enlarged(ToInt(head.place, head.Word(1, "scale")));
}

void WriteLook(const Art &art, const std::filesystem::path &file, const std::filesystem::path &target) {
	const std::vector<Line> lines = ReadLines(file);
	// Leading empty lines are skipped, so that the head is the first line of the content. A file
	// without any words gives no picture and no error.
	const auto head = std::ranges::find_if(lines, [](const Line &line) { return !line.words.empty(); });
	if (head == lines.end())
		return;
	const std::span<const Line> content(head, lines.end());
	const std::string name = file.stem().string();
	if (head->words[0] == "sheet") {
		WriteSheet(target / (name + ".png"), DrawRows(art, content));
		return;
	}
	if (head->words[0] != "screen")
		Fail(head->place, "unknown first word '" + head->words[0] + "' (sheet, screen)");
	const Screen screen(art, content);
	WriteSheet(target / (name + (screen.HasNight() ? "-day.png" : ".png")), screen.Draw(false));
	if (screen.HasNight())
		WriteSheet(target / (name + "-night.png"), screen.Draw(true));
}

// A to Z and 0 to 9 in 3 x 5 dots: one digit per row, one bit per dot.
constexpr const char *letters[] = {"25755", "65656", "34443", "65556", "74647", "74644", "34553", "55755", "72227",
	"11152", "55655", "44447", "57755", "65555", "25552", "65644", "25563", "65655", "34216", "72222", "55557", "55552",
	"55775", "55255", "55222", "71247", "75557", "26227", "71747", "71717", "55711", "74717", "74757", "71111", "75757",
	"75717"};
// Three dots of two pixels each, and a gap of two.
constexpr int letterWidth = 8;

void DrawLabel(Picture &picture, const std::string &text, int left, int top) {
	for (const char letter : text) {
		// Other characters, such as '-', get -1: nothing is drawn for them, but the space of one
		// letter is still left free.
		const int index = letter >= 'a' && letter <= 'z' ? letter - 'a'
			: letter >= '0' && letter <= '9'             ? letter - '0' + 26
														 : -1;
		// The highest of the three bits is the left dot: the digit 6, 110 in binary, sets the left
		// and the middle one.
		for (int y = 0; y < 5 && index >= 0; y++)
			for (int x = 0; x < 3; x++)
				if ((letters[index][y] - '0') >> (2 - x) & 1)
					picture.Fill(left + x * 2, top + y * 2, 2, 2, nearBlack);
		left += letterWidth;
	}
}

// Pictures side by side, on snow, sand or grass depending on their names.
class ContactSheet {
public:
	ContactSheet(const Art &art, std::filesystem::path target, int scale)
		: _art(art), _target(std::move(target)), _scale(scale) {}

	void Add(const std::string &name, const Picture &picture) {
		// Large pictures are enlarged less, so that a few fit on a page.
		const int room = std::min(pageWidth / (picture.Width() + 2), pageHeight / 3 / (picture.Height() + 2));
		// With a limit of 8, a picture of 300 x 100 has room for min(1500 / 302, 500 / 102) = 4
		// and gets that scale. The scale never falls below 1, so a huge picture can still make its
		// page larger than the limits.
		const int scale = std::clamp(room, 1, _scale);
		const bool labelled = _scale > 4;
		const int textWidth = labelled ? static_cast<int>(name.size()) * letterWidth + 6 : 0;
		const int width = std::max((picture.Width() + 2) * scale, textWidth);
		const int height = (picture.Height() + 2) * scale + (labelled ? 14 : 0);
		Picture panel(width, height, Ground(name));
		panel.Draw(picture.Enlarged(scale), scale, scale);
		if (labelled)
			DrawLabel(panel, name, 4, height - 13);
		// A panel too wide for a page stays on a row that is still empty. Both checks must come
		// before the panel is stored, as they move the place where it goes.
		if (_left > 0 && _left + width > pageWidth)
			BreakRow();
		if (_top > 0 && _top + height > pageHeight)
			Finish();
		_panels.push_back({std::move(panel), _left, _top});
		_left += width + 2;
		_rowHeight = std::max(_rowHeight, height);
	}

	// Writes the page to `NAME.png`, the next one to `NAME-2.png` and so on.
	void Finish() {
		// An empty page is neither written nor counted, so Pages() stays 0 if nothing was added.
		// WriteFiltered relies on that.
		if (_panels.empty())
			return;
		int width = 0, height = 0;
		for (const Panel &panel : _panels) {
			width = std::max(width, panel.left + panel.picture.Width());
			height = std::max(height, panel.top + panel.picture.Height());
		}
		Picture page(width, height, nearBlack);
		for (const Panel &panel : _panels)
			page.Draw(panel.picture, panel.left, panel.top);
		_pages++;
		WriteSheet(_target.string() + (_pages > 1 ? "-" + std::to_string(_pages) : "") + ".png", page);
		_panels.clear();
		_left = _top = _rowHeight = 0;
	}

	int Pages() const { return _pages; }

private:
	static constexpr int pageWidth = 1500, pageHeight = 1500;

	struct Panel {
		Picture picture;
		int left, top;
	};

	void BreakRow() {
		_top += _rowHeight + 2;
		_left = _rowHeight = 0;
	}

	Color Ground(const std::string &name) const {
		constexpr struct {
			const char *word, *ramp;
		} grounds[] = {{"snow", "snow-floor"}, {"ice", "snow-floor"}, {"icy", "snow-floor"}, {"cryo", "snow-floor"},
			{"arctic", "snow-floor"}, {"desert", "sand-floor"}, {"sand", "sand-floor"}, {"dune", "sand-floor"},
			{"solar", "sand-floor"}, {"mummy", "sand-floor"}};
		// The words are tried in the order of the table and match anywhere in the name, so a name
		// with both 'ice' and 'desert' gets snow.
		for (const auto &ground : grounds)
			if (name.find(ground.word) != std::string::npos)
				return _art.FindColor({}, std::string(ground.ramp) + ".3");
		return _art.FindColor({}, "grass-floor.3");
	}

	const Art &_art;
	std::filesystem::path _target;
	int _scale;
	int _left = 0, _top = 0, _rowHeight = 0, _pages = 0;
	std::vector<Panel> _panels;
};

bool Contains(const std::string &text, const std::string &part) {
	return text.find(part) != std::string::npos;
}

void AddListed(ContactSheet &sheet, const ListedPicture &entry) {
	std::string name = std::filesystem::path(entry.path).filename().string();
	if (name.starts_with("s_"))
		name.erase(0, 2);
	sheet.Add(name, entry.picture);
}

// Returns false when the filter matches no sprite and no drawn picture.
bool WriteFiltered(const Art &art, const PictureList &pictures, const std::filesystem::path &target,
	const std::string &filter, int scale) {
	// The scale in the name keeps the two sheets of one filter apart: the filter 'tree' gives
	// tree.png and tree-3x.png. A '/' would otherwise lead into another folder.
	std::string name = filter + (scale < 8 ? "-" + std::to_string(scale) + "x" : "");
	std::ranges::replace(name, '/', '-');
	ContactSheet sheet(art, target / name, scale);
	for (const Sprite &sprite : art.sprites.All()) {
		if (!Contains(sprite.name, filter) &&
			!Contains(std::filesystem::path(sprite.place.file).stem().string(), filter))
			continue;
		// Frames stand two pixels apart: three of 16 pixels make 3 * 18 - 2 = 52. The sprites must
		// have been drawn before, as the first frame sets the size of the strip.
		const int width = sprite.frames[0].Width() + 2;
		Picture strip(width * static_cast<int>(sprite.frames.size()) - 2, sprite.frames[0].Height());
		for (std::size_t i = 0; i < sprite.frames.size(); i++)
			strip.Draw(sprite.frames[i], static_cast<int>(i) * width, 0);
		sheet.Add(sprite.name, strip);
	}
	for (const ListedPicture &entry : pictures.All())
		if (entry.IsDrawn() && Contains(entry.path, filter))
			AddListed(sheet, entry);
	sheet.Finish();
	return sheet.Pages() > 0;
}

void WriteFolders(const Art &art, const PictureList &pictures, const std::filesystem::path &target) {
	std::map<std::string, std::vector<const ListedPicture *>> folders;
	for (const ListedPicture &entry : pictures.All()) {
		std::string folder = std::filesystem::path(entry.path).parent_path().string();
		// Replaced before grouping, so that folders which end up with the same file name share a
		// sheet instead of overwriting each other's.
		std::ranges::replace(folder, '/', '-');
		folders[folder.empty() ? "other" : folder].push_back(&entry);
	}
	// The jobs below are picked by number, which a map does not offer. Each job fills a sheet of
	// its own and writes to its own file names, so the jobs share only what they read.
	const std::vector<std::pair<std::string, std::vector<const ListedPicture *>>> all(folders.begin(), folders.end());
	OnAllCores(static_cast<int>(all.size()), [&](int i) {
		ContactSheet sheet(art, target / all[i].first, 8);
		for (const ListedPicture *entry : all[i].second)
			AddListed(sheet, *entry);
		sheet.Finish();
	});
}

} // namespace

void WriteSheets(const Art &art, const PictureList &pictures, const std::filesystem::path &look,
	const std::filesystem::path &target, const std::string &filter) {
	std::vector<std::filesystem::path> views;
	for (const auto &entry : std::filesystem::directory_iterator(look))
		if (entry.path().extension() == ".txt" && Contains(entry.path().stem().string(), filter))
			views.push_back(entry.path());
	OnAllCores(static_cast<int>(views.size()), [&](int i) { WriteLook(art, views[i], target / "look"); });
	if (filter.empty()) {
		WriteFolders(art, pictures, target);
		return;
	}
	// The small sheet is skipped if the large one found nothing. A filter that matches only a view
	// is no error.
	const bool found =
		WriteFiltered(art, pictures, target, filter, 8) && WriteFiltered(art, pictures, target, filter, 3);
	if (!found && views.empty())
		throw std::runtime_error("nothing drawn is called '" + filter + "'");
}

} // namespace forge
