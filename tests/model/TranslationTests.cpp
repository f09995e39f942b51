/*
 * Checks which text wins when a key has several sources, and how descriptions are put together
 * from lines. A Translation looks its text up in the static TranslationContainer when it is made,
 * so entries have to be added before it.
 */
#include "io/TagCompound.h"
#include "model/DescriptionItem.h"
#include "model/Translation.h"
#include "model/TranslationContainer.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("translations: the language of the device, then the default one, then the fallback") {
	TranslationContainer::AddTranslation("test.a", "A1");
	TranslationContainer::AddDefaultTranslation("test.a", "A0");
	TranslationContainer::AddDefaultTranslation("test.b", "{0} x{1}");
	CHECK_THROWS(TranslationContainer::AddDefaultTranslation("test.b", "again"));

	CHECK(TranslationContainer::GetTranslation("test.a") == "A1");
	CHECK(TranslationContainer::GetTranslation("test.c") == "test.c");
	CHECK(TranslationContainer::GetTranslation("test.c", "x") == "x");
	CHECK(TranslationContainer::GetTranslationFormat("test.b", "Wood", 3) == "Wood x3");

	CHECK(Translation("test.a").GetTranslation() == "A1");
	CHECK(Translation("test.b").HasTranslation());
	CHECK(Translation("test.c").GetTranslation() == "test.c");
	// The fallback "C" travels through the tag, but it does not count as a translation afterwards.
	// Without a fallback, the key comes back instead.
	const Translation restored = Translation::FromTagCompound(*Translation("test.c", "C").CreateTagCompound());
	CHECK(restored.GetTranslation() == "C");
	CHECK_FALSE(restored.HasTranslation());
	CHECK(Translation::FromTagCompound(*Translation("test.c").CreateTagCompound()).GetTranslation() == "test.c");

	// A Translation keeps the text that it found when it was made.
	Translation early("test.late");
	TranslationContainer::AddTranslation("test.late", "Late");
	CHECK(early.GetTranslation() == "test.late");
	CHECK(Translation("test.late").GetTranslation() == "Late");
}

TEST_CASE("descriptions: lines are joined, without empty ones at the start") {
	// The first line is empty and dropped, while the empty one between "x" and "0.5 s" stays as a
	// blank line.
	CHECK(DescriptionItem::GetDescription({{"", ""}, {"", "x"}, {"", ""}, {"", "{0} s", {0.5f}}}) == "x\n\n0.5 s");
}
