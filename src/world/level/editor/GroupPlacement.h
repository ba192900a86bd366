#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Things that a player has selected together, by the cells that they are known by. They stay a group while they move, whatever
// they come to stand beside.
struct PlacedGroup {
    CellArea Frame;  // around all of them
    CellSet Ground, Objects, Decorations;

    PlacedGroup Moved(Vector2Int way) const;
};

// All that begins in a rectangle, but for the start and the goal. None if there is nothing.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area);

// Moves or copies it by so many cells. What is in its way makes room as for single things. Links go along, and are copied if both
// ends are.
EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int way, bool isCopy);

void EraseGroup(EditedMap& map, const PlacedGroup& group);

}  // namespace Orvanta
