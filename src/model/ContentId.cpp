#include "model/ContentId.h"

#include <utility>

namespace tolvaren {

namespace {

constinit const ContentKey *newestContentKey = nullptr;

} // namespace

ContentKey::ContentKey(std::string_view idName, Find tryFind, Find expect)
	: idName(idName), _tryFind(tryFind), _expect(expect), _next(std::exchange(newestContentKey, this)) {}

void ContentKey::FindAll() {
	for (const ContentKey *key = newestContentKey; key; key = key->_next)
		key->_exists = key->_tryFind(key->idName, key->_id);
}

void ContentKey::ReportMissing() {
	for (const ContentKey *key = newestContentKey; key; key = key->_next)
		key->_expect(key->idName, key->_id);
}

} // namespace tolvaren
