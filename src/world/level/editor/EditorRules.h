#pragma once

#include "level/editor/CellArea.h"
#include "level/editor/EditedMap.h"
#include "level/theme/UserThemeData.h"

namespace Orvanta {

// The result of an edit. If the result isn't `Done`, the map is unchanged. CreateRails is an exception: the
// rails that it has placed before the error stay.
enum class EditResult {
    Done,
    OutsideMap,
    TooManyBlocks,
    TooManyInteractions,
    TooManyNpcs,
    TooManyDecorations,
    Taken
};

const UserThemeData& ThemeOf(const EditedMap& map);

CellArea GetMapArea();  // the cells on which players can build

int Count(const EditedMap& map, InteractionType type);

bool IsStartOrGoal(InteractionType type);  // other objects can't replace these
// Returns the areas of all starts and goals, except those of the objects on the cells `ignoredObjects`.
// Runners need room there, so neither ground nor other objects can be placed on these areas.
std::vector<CellArea> FindStartsAndGoals(const EditedMap& map, const CellSet& ignoredObjects = {});

// GameConfigData.tsv limits the next three counts. Colored blocks are objects, but count as ground.
int GetTotalBlockCount(const EditedMap& map);
int GetInteractionCount(const EditedMap& map);
int GetNpcCount(const EditedMap& map);

int GetSuperCoinCount(const EditedMap& map);

// Returns the length of an object that the player can make longer or shorter, such as a platform. Empty for
// objects with a fixed length.
std::optional<int> GetLength(const PlacedObject& object);
// Returns the cells that an object or decoration covers. For a rail, this is only the cell where it begins.
CellArea GetAreaOf(const PlacedObject& object);
CellArea GetAreaOf(const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration);

}  // namespace Orvanta
