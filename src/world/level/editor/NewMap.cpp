#include "level/editor/NewMap.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/EditorInfoData.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/ObjectSettings.h"

namespace Orvanta {

EditedMap InitializeLevel(int themeID, std::string docId) {
    EditedMap map;
    {
        constexpr Vector2Int start{0, 0}, goal{20, 0};
        constexpr Vector2Int lowerLeftOfGround{-6, -3}, upperRightOfGround{24, -1};
        constexpr Vector2Int firstDeathBlock{-20, -8}, lastDeathBlock{40, -8};
        const EditedMap::UndoStep undoStep(map);
        map.SetSetup({.ThemeID = themeID, .DocId = std::move(docId)});
        ConfirmBlockPlacement(map, TileType::Block, lowerLeftOfGround, upperRightOfGround);
        CreateInteractionPlacements(map, UserDeathBlockSave{}, firstDeathBlock, lastDeathBlock);  // a row
        ConfirmInteractionPlacement(map, GetDefaultSave(InteractionType::SpawnPoint), start);
        ConfirmInteractionPlacement(map, UserGoalAreaSave{}, goal);
    }  // the undo step must end before the history can be cleared
    map.ClearHistory();
    return map;
}

template <class T>
static void RemoveAll(EditedMap& map) {
    const Cells<T> content = map.All<T>();  // a copy, since Set changes the original
    for (const auto& [cell, value] : content) map.Remove<T>(cell);
}

void ResetLevel(EditedMap& map) {
    const EditedMap::UndoStep undoStep(map);
    const MapSetup previousSetup = map.Setup();
    RemoveAll<Terrain>(map);
    RemoveAll<PlacedObject>(map);
    RemoveAll<PlacedDecoration>(map);
    // Keep the map's id, its scenery, its mode, and whether it is official. Reset everything else.
    map.SetSetup({.FlagData = previousSetup.FlagData,
        .ThemeID = previousSetup.ThemeID,
        .Behind = previousSetup.Behind,
        .DocId = previousSetup.DocId});
    constexpr Vector2Int start{0, 0};
    ConfirmInteractionPlacement(map, GetDefaultSave(InteractionType::SpawnPoint), start);
    SetGameMode(map, previousSetup.ModeType);  // also places the goal of a time attack
}

// True for objects that runners can stand on. They count as ground, because some maps have no other ground.
static bool CanCarryRunners(InteractionType type) {
    using enum InteractionType;
    return DataManager::InteractionInfoData[type].Category == ObjectCategory::Blocks ||
           type == ConveyorBelt || type == MovingPlatform || type == OneWayPlatform || type == TwoStateBlock;
}

static bool HasGround(const EditedMap& map) {
    return !map.All<Terrain>().empty() ||
           std::ranges::any_of(map.All<PlacedObject>(),
               [](const auto& object) { return CanCarryRunners(object.second.Type()); });
}

std::vector<RequiredPart> FindMissingParts(const EditedMap& map) {
    std::vector<RequiredPart> missing;
    if (Count(map, InteractionType::SpawnPoint) == 0) missing.push_back(RequiredPart::Start);
    if (HasGoal(map.Setup().ModeType) && Count(map, InteractionType::GoalArea) == 0)
        missing.push_back(RequiredPart::Goal);
    if (!HasGround(map)) missing.push_back(RequiredPart::Ground);
    const bool hasLaps = map.Setup().ModeType == ModeType::Main;
    constexpr int minCheckPoints = 2;  // needed to count laps
    if (hasLaps && Count(map, InteractionType::CheckPoint) < minCheckPoints)
        missing.push_back(RequiredPart::CheckPoints);
    return missing;
}

std::string Localized(const std::vector<RequiredPart>& parts) {
    std::vector<std::string> lines;
    for (const RequiredPart part : parts)
        lines.push_back(LocalizationManager::Get(Lower(Format("editor_needs_{0}", part))));
    return Join(lines, "\n");
}

}  // namespace Orvanta
