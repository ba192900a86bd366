#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The ground, objects and decorations that a player has selected together. They are stored by the cells that
// identify them, so content beside which the group is moved doesn't become a part of the group.
struct PlacedGroup {
    CellArea Frame;  // the area that all of them cover
    CellSet Ground, Objects, Decorations;

    PlacedGroup Moved(Vector2Int offset) const;
};

// Returns everything in the area except starts and goals. Empty if the area contains nothing else.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area);

// Moves the group by `offset` cells. The group replaces what it covers there, as a single object does.
EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset);
// Places a copy of the group `offset` cells away. The copy replaces what it covers. If two objects of the
// group are linked, their copies are linked too.
EditResult CopyGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset);

void EraseGroup(EditedMap& map, const PlacedGroup& group);

}  // namespace Orvanta
