/*
 * Keeps a list of the living arrangers, which enter and leave it in constructor and destructor,
 * runs the active ones on request, and places the children of a grid whenever its settings or
 * children have changed.
 */
#include "engine/widgets/Layout.h"

#include "engine/App.h"
#include "engine/scene/SceneObject.h"
#include "engine/widgets/UiRect.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

// Never freed, so that it outlives all arrangers.
std::vector<UiArranger *> &AllArrangers() {
	static auto *all = new std::vector<UiArranger *>;
	return *all;
}

} // namespace

UiArranger::UiArranger(Component &self) : _self(self) {
	AllArrangers().push_back(this);
}

UiArranger::~UiArranger() {
	std::erase(AllArrangers(), this);
}

void UiArranger::ArrangeAll() {
	// An arranger may add others to the list.
	for (std::size_t i = 0; i < AllArrangers().size(); i++) {
		UiArranger &arranger = *AllArrangers()[i];
		if (!arranger._self.IsDestroyed() && arranger._self.Object().ActiveInHierarchy())
			App::Guard([&arranger] { arranger.Arrange(); });
	}
}

void GridLayout::Arrange() {
	const UiRect *rect = UiRect::Of(Object());
	if (!rect || _seen == Seen{rect->ChildrenChanges(), cell, spacing, columns})
		return;
	int index = 0;
	for (int i = 0; i < Object().ChildCount(); i++) {
		UiRect *child = UiRect::Of(Object().Child(i));
		if (!child || !child->Object().ActiveSelf())
			continue;
		// With 3 columns, index 4 gives row 1, column 1. Inactive children were skipped before the
		// count, so they leave no gap.
		const int row = index / std::max(columns, 1), column = index % std::max(columns, 1);
		index++;
		child->SetSize(cell);
		child->HangFromLeft(static_cast<float>(column) * (cell.x + spacing.x));
		child->HangFromTop(static_cast<float>(row) * (cell.y + spacing.y));
	}
	// The counter is read again, as placing the children may have raised it; the older number
	// could make the grid arrange itself every frame.
	_seen = {rect->ChildrenChanges(), cell, spacing, columns};
}

} // namespace engine
