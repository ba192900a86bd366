#pragma once

#include "level/editor/CellArea.h"
#include "level/editor/EditedMap.h"
#include "level/theme/UserThemeData.h"

namespace Orvanta {

// What came of something that a player wanted to build. Nothing has changed if it isn't `Done`.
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

CellArea GetMapArea();  // where one can build

int Count(const EditedMap& map, InteractionType type);

bool IsStartOrGoal(InteractionType type);  // they make no room for others
bool IsGroundOnStart(const EditedMap& map, Vector2Int cell, const Terrain& terrain);  // there is none either

// Against their limits in GameConfigData.tsv. Coloured blocks count as ground.
int GetTotalBlockCount(const EditedMap& map);
int GetInteractionCount(const EditedMap& map);
int GetNpcCount(const EditedMap& map);
int GetSuperCoinCount(const EditedMap& map);

// The cells that an object takes up.
CellArea GetAreaOf(const PlacedObject& object);
CellArea GetAreaOf(const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration);

}  // namespace Orvanta
