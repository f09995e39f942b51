/*
 * Collects the names of content that is asked for but does not exist, so that loading can go on
 * and log them all together. A Loading object marks the time span: its constructor empties the
 * list and its destructor ends the collecting, after which the list can still be read.
 */
#include "content/MissingContent.h"

#include "foundation/Errors.h"
#include "foundation/TolvarenDebug.h"

#include <algorithm>
#include <map>

namespace tolvaren {

namespace {

std::vector<std::string> missingPieces;
bool contentIsLoading = false;

} // namespace

// Outside of loading, or if missing content is not allowed, this throws. Otherwise each piece is
// noted once, however often it is asked for.
void MissingContent::Report(const std::string &what) {
	if (!isAllowed || !contentIsLoading)
		throw KeyNotFoundError("There is no such content: " + what);
	if (std::ranges::find(missingPieces, what) == missingPieces.end())
		missingPieces.push_back(what);
}

bool MissingContent::IsLoading() {
	return contentIsLoading;
}

const std::vector<std::string> &MissingContent::All() {
	return missingPieces;
}

void MissingContent::Log() {
	// The first word is the kind: "sound hit" and "sound step" become the kind "sound" with the
	// names " hit step". Each piece needs a space, since substr throws without one.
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
