#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Ground, objects and decorations that a player has selected together, by the cells that identify them.
// Content next to which the group is moved doesn't become a part of it.
struct PlacedGroup {
    CellArea Frame;  // the area that all of them cover
    CellSet Ground, Objects, Decorations;

    PlacedGroup Moved(Vector2Int way) const;
};

// Returns everything in the area except starts and goals, or nothing if there is nothing else.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area);

// Moves or copies a group by `way` cells. It replaces what it covers, as single objects do. Links between
// objects are kept, and copied if both of the objects are.
EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int way, bool isCopy);

void EraseGroup(EditedMap& map, const PlacedGroup& group);

}  // namespace Orvanta
