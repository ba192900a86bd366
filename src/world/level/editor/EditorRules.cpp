/*
 * Answers the questions about a map on which limits and placement depend: how many things of a
 * kind it has, where players can build and which cells a thing covers. The functions read the map
 * and the game data, but don't change the map. The area of an object comes from the size in its
 * save, from its length or from the size of its kind, in this order.
 */
#include "level/editor/EditorRules.h"

#include <cmath>

#include "assets/Assets.h"
#include "data/constants/GameConfigData.h"
#include "data/maps/EditorInfoData.h"
#include "data/maps/ThemeData.h"

namespace Orvanta {

const UserThemeData& ThemeOf(const EditedMap& map) {
    // The reference stays valid after the return, because AssetStore keeps the theme in memory at least until
    // the next change of scenes.
    return *Assets().Load<UserThemeData>(DataManager::ThemeData[map.Setup().ThemeID].ThemeDataPath);
}

CellArea GetMapArea() {
    // The limits are half sizes: with a width limit of 50, the area begins at -50 and is 100 wide,
    // so its last column is 49.
    const Vector2Int half{DataManager::GameConfig->LevelEditorMapWidthLimit,
        DataManager::GameConfig->LevelEditorMapHeightLimit};
    return {Vector2Int() - half, half + half};
}

int Count(const EditedMap& map, InteractionType type) {
    return int(std::ranges::count_if(
        map.All<PlacedObject>(), [type](const auto& object) { return object.second.Type() == type; }));
}

bool IsStartOrGoal(InteractionType type) {
    return type == InteractionType::SpawnPoint || type == InteractionType::GoalArea;
}

std::vector<CellArea> FindStartsAndGoals(const EditedMap& map, const CellSet& ignoredObjects) {
    std::vector<CellArea> areas;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (IsStartOrGoal(object.Type()) && !ignoredObjects.contains(cell))
            areas.push_back(GetAreaOf(object));
    return areas;
}

int GetTotalBlockCount(const EditedMap& map) {
    // With 10 cells of ground and 5 objects, 2 of them colored blocks, this is 12 and
    // GetInteractionCount is 3.
    return int(map.All<Terrain>().size()) + Count(map, InteractionType::ColorBlock);
}
int GetInteractionCount(const EditedMap& map) {
    return int(map.All<PlacedObject>().size()) - Count(map, InteractionType::ColorBlock);
}
int GetNpcCount(const EditedMap& map) {
    return Count(map, InteractionType::Npc);
}
int GetSuperCoinCount(const EditedMap& map) {
    return Count(map, InteractionType::SuperCoin);
}

// Turns the area by `angle`, rounded to a multiple of 90 degrees. The cell `center` stays where it is.
static CellArea Turned(const CellArea& area, Vector2Int center, float angle) {
    const auto turnOnce = [](Vector2Int offset) { return Vector2Int{-offset.y, offset.x}; };
    const int quarterTurns = int(std::lround(angle / 90)) & 3;  // from 0 to 3, also for negative angles
    Vector2Int corner = area.Start - center;
    Vector2Int oppositeCorner = area.Last() - center;
    for (int i = 0; i < quarterTurns; ++i) {
        corner = turnOnce(corner);
        oppositeCorner = turnOnce(oppositeCorner);
    }
    // Turning can change which corner is the lower left one, so Between gets both in any order.
    // Around (0, 0), the corners (-1, 0) and (1, 0) become (0, -1) and (0, 1) after one turn.
    return CellArea::Between(center + corner, center + oppositeCorner);
}

std::optional<int> GetLength(const PlacedObject& object) {
    return std::visit(
        [](const auto& save) -> std::optional<int> {
            // This is decided for each type of save when compiling, so a new type with a Length
            // field needs no change here.
            if constexpr (requires { save.Length; })
                return save.Length;
            else
                return std::nullopt;
        },
        object.Save);
}

CellArea GetAreaOf(const PlacedObject& object) {
    const Vector2Int cell = object.Grid();  // the lower left one, unless the object has a length
    if (const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
        return {cell, {area->Width, area->Height}};
    if (const auto* area = std::get_if<UserTutorialTriggerSave>(&object.Save))
        return {cell, {area->TriggerWidth, area->TriggerHeight}};

    const InteractionInfoData& kind = DataManager::InteractionInfoData[object.Type()];
    const std::optional<int> length = GetLength(object);
    if (!length) return {cell, {kind.Width, kind.Height}};
    // Objects with a length extend from their cell to both sides.
    const int cellsToTheLeft = (*length - 1) / 2;
    // With a length of 4, one cell is to the left and two are to the right.
    const CellArea area{{cell.x - cellsToTheLeft, cell.y}, {*length, kind.Height}};
    const auto* platform = std::get_if<UserOneWayPlatformSave>(&object.Save);
    return platform ? Turned(area, cell, platform->Angle) : area;
}

CellArea GetAreaOf(const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration) {
    // Loading a map doesn't check decoration IDs, so the theme may lack this one. It then counts
    // as a single cell.
    const DecorationData* kind = ThemeOf(map).FindDecoration(decoration.ID);
    return {cell, kind ? kind->Size : Vector2Int{1, 1}};
}

}  // namespace Orvanta
