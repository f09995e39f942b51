/*
 * Checks the order in which a text is looked up, how a Translation survives being stored in a tag,
 * and how description lines are joined. The texts are shared static state, so the first case
 * empties them before and after its work.
 */
#include "content/DescriptionItem.h"
#include "content/Translation.h"
#include "content/TranslationContainer.h"
#include "io/TagCompound.h"

#include <doctest/doctest.h>

using namespace tolvaren;

TEST_CASE("translations: the language of the device, then the default one, then the fallback") {
	TranslationContainer::Initialize();
	TranslationContainer::AddTranslation("a", "A1");
	TranslationContainer::AddDefaultTranslation("a", "A0");
	TranslationContainer::AddDefaultTranslation("b", "{0} x{1}");
	// A key takes one default text; a second one is refused with an exception.
	CHECK_THROWS(TranslationContainer::AddDefaultTranslation("b", "again"));

	// The device's text wins although the default was added after it.
	CHECK(TranslationContainer::GetTranslation("a") == "A1");
	CHECK(TranslationContainer::GetTranslation("c") == "c");
	CHECK(TranslationContainer::GetTranslation("c", "x") == "x");
	CHECK(TranslationContainer::GetTranslationFormat("b", "Wood", 3) == "Wood x3");

	CHECK(Translation("a").GetTranslation() == "A1");
	// A default text is enough to count as translated.
	CHECK(Translation("b").HasTranslation());
	CHECK(Translation("c").GetTranslation() == "c");
	// The fallback "C" travels in the tag, but it does not count as a translation.
	const Translation restored = Translation::FromTagCompound(*Translation("c", "C").CreateTagCompound());
	CHECK(restored.GetTranslation() == "C");
	CHECK_FALSE(restored.HasTranslation());
	CHECK(Translation::FromTagCompound(*Translation("c").CreateTagCompound()).GetTranslation() == "c");

	// One made before the texts were there learns of them when it looks again.
	Translation early("late");
	TranslationContainer::AddTranslation("late", "Late");
	CHECK(early.GetTranslation() == "late");
	early.RefreshTranslation();
	CHECK(early.GetTranslation() == "Late");
	TranslationContainer::Initialize();
}

TEST_CASE("descriptions: lines are joined, without empty ones at the start") {
	// The empty first line is dropped. The one between "x" and "0.5 s" stays, which gives two line
	// breaks in a row.
	CHECK(DescriptionItem::GetDescription({{"", ""}, {"", "x"}, {"", ""}, {"", "{0} s", {0.5f}}}) == "x\n\n0.5 s");
}
