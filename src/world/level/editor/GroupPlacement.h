#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Ground, objects and decorations that a player has selected together, by the cells that identify them.
// Content next to which the group is moved doesn't become a part of it.
struct PlacedGroup {
    CellArea Frame;  // the area that all of them cover
    CellSet Ground, Objects, Decorations;

    PlacedGroup Moved(Vector2Int offset) const;
};

// Returns everything in the area except starts and goals, or nothing if there is nothing else.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area);

// Both functions replace what the group covers at its new place, as single objects do.
EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset);
// Also copies the links between two objects of the group.
EditResult CopyGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset);

void EraseGroup(EditedMap& map, const PlacedGroup& group);

}  // namespace Orvanta
