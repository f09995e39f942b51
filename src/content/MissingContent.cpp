#include "content/MissingContent.h"

#include "foundation/Errors.h"
#include "foundation/TolvarenDebug.h"

#include <algorithm>

namespace tolvaren {

namespace {

std::vector<std::string> missingPieces;
bool contentIsLoading = false;

} // namespace

void MissingContent::Report(const std::string &what) {
	if (!isAllowed || !contentIsLoading)
		throw KeyNotFoundError("There is no such content: " + what);
	if (std::ranges::find(missingPieces, what) == missingPieces.end())
		missingPieces.push_back(what);
}

const std::vector<std::string> &MissingContent::All() {
	return missingPieces;
}

MissingContent::Loading::Loading() {
	missingPieces.clear();
	contentIsLoading = true;
}

MissingContent::Loading::~Loading() {
	contentIsLoading = false;
	if (missingPieces.empty())
		return;
	std::string text = std::to_string(missingPieces.size()) + " pieces of content are still to be written:";
	for (const std::string &piece : missingPieces)
		text += " " + piece + ",";
	text.pop_back();
	TolvarenDebug::LogWarning(text);
}

} // namespace tolvaren
