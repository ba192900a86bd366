#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The ground, objects and decorations that a player has selected together. They are stored as single cells,
// not as an area. So if the group is moved next to other content, that content doesn't become a part of it.
struct PlacedGroup {
    CellArea Frame;  // the area that all of them cover
    CellSet Ground, Objects, Decorations;

    PlacedGroup Moved(Vector2Int offset) const;
};

// Returns the content of the area except starts and goals, or an empty std::optional if there is none.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area);

// Moves the group by `offset` cells. There, the group replaces what it covers, as a single object does.
EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset);
// Places a copy of the group `offset` cells away. The copy replaces what it covers. If two objects of the
// group are linked, their copies are linked too.
EditResult CopyGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset);

void EraseGroup(EditedMap& map, const PlacedGroup& group);

}  // namespace Orvanta
