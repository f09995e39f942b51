/*
 * Keeps a list of missing content names, each once, that lasts until the next Loading object
 * clears it. While such an object lives, Report collects silently and Log can print the list
 * grouped by kind; at other times Report warns at once.
 */
#include "foundation/MissingContent.h"

#include "foundation/Errors.h"
#include "foundation/TolvarenDebug.h"

#include <algorithm>
#include <map>
#include <mutex>

namespace tolvaren {

namespace {

std::mutex missingPiecesLock;
std::vector<std::string> missingPieces;
bool contentIsLoading = false;

} // namespace

void MissingContent::Report(const std::string &what) {
	if (!isAllowed)
		throw KeyNotFoundError("There is no such content: " + what);
	{
		// The inner block ends the lock before the warning is logged.
		const std::lock_guard guard(missingPiecesLock);
		if (std::ranges::find(missingPieces, what) != missingPieces.end())
			return;
		missingPieces.push_back(what);
	}
	if (!contentIsLoading)
		TolvarenDebug::LogWarning("Still to be written, " + what);
}

bool MissingContent::IsLoading() {
	return contentIsLoading;
}

const std::vector<std::string> &MissingContent::All() {
	return missingPieces;
}

// "item wood" and "item stone" become one line ending in "item: wood stone". Each piece needs a
// space, since substr throws when find returns npos.
void MissingContent::Log() {
	std::map<std::string, std::string> namesOfKind;
	for (const std::string &piece : missingPieces)
		namesOfKind[piece.substr(0, piece.find(' '))] += piece.substr(piece.find(' '));
	for (const auto &[kind, names] : namesOfKind)
		TolvarenDebug::LogWarning("Still to be written, " + kind + ":" + names);
}

MissingContent::Loading::Loading() {
	missingPieces.clear();
	contentIsLoading = true;
}

MissingContent::Loading::~Loading() {
	contentIsLoading = false;
}

} // namespace tolvaren
