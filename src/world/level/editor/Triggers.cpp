#include "level/editor/Triggers.h"

namespace Orvanta {

// Returns the lowest unused number that is at least `minNumber`. In older maps, a fan can refer to an area
// that no longer exists. The number of this area counts as used, so that the fan doesn't react to a new area.
int GetFreeTriggerNumber(const EditedMap& map, int minNumber) {
    std::set<int> usedNumbers;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save);
        const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
        if (area) usedNumbers.insert(area->TriggerID);
        if (fan && fan->IsTriggerAction) usedNumbers.insert(fan->TriggerID);
    }
    int number = minNumber;
    while (usedNumbers.contains(number)) ++number;
    return number;
}

static int CountAreasWithNumber(const EditedMap& map, int triggerNumber) {
    return int(std::ranges::count_if(map.All<PlacedObject>(), [triggerNumber](const auto& entry) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&entry.second.Save);
        return area && area->TriggerID == triggerNumber;
    }));
}

void ConnectAreaToFan(EditedMap& map, Vector2Int areaCell, Vector2Int fanCell) {
    const EditedMap::UndoStep undoStep(map);
    PlacedObject area = *map.Find<PlacedObject>(areaCell), fan = *map.Find<PlacedObject>(fanCell);
    auto& areaSave = std::get<UserTriggerAreaSave>(area.Save);
    // In older maps, several areas can have the same number. In this case, this area gets a new number, so
    // that the fan reacts to this area only. Other fans with the old number keep reacting to the other areas.
    const bool isNumberShared = CountAreasWithNumber(map, areaSave.TriggerID) > 1;
    if (isNumberShared) areaSave.TriggerID = GetFreeTriggerNumber(map);
    auto& fanSave = std::get<UserWindmillSave>(fan.Save);
    fanSave.TriggerID = areaSave.TriggerID;
    fanSave.IsTriggerAction = true;  // the fan no longer blows at intervals
    map.Set<PlacedObject>(areaCell, area);
    map.Set<PlacedObject>(fanCell, fan);
}

template <class Condition>
static std::optional<Vector2Int> FindArea(const EditedMap& map, const Condition& isWanted) {
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save);
        if (area && isWanted(object, *area)) return cell;
    }
    return {};
}

std::optional<Vector2Int> FindTriggerArea(const EditedMap& map, Vector2Int cell) {
    return FindArea(
        map, [cell](const PlacedObject& object, const auto&) { return GetAreaOf(object).Has(cell); });
}

std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fanCell) {
    const auto& fan = std::get<UserWindmillSave>(map.Find<PlacedObject>(fanCell)->Save);
    if (!fan.IsTriggerAction) return {};
    return FindArea(map, [&fan](const auto&, const auto& area) { return area.TriggerID == fan.TriggerID; });
}

void ClearTrigger(EditedMap& map, Vector2Int fanCell) {
    const EditedMap::UndoStep undoStep(map);
    PlacedObject fan = *map.Find<PlacedObject>(fanCell);
    auto& fanSave = std::get<UserWindmillSave>(fan.Save);
    fanSave.IsTriggerAction = false;
    fanSave.TriggerID = 0;
    map.Set<PlacedObject>(fanCell, fan);
}

void DisconnectFanIfAreaIsGone(const EditedMap& map, UserWindmillSave& fan) {
    const bool hasArea = CountAreasWithNumber(map, fan.TriggerID) > 0;
    if (hasArea) return;
    fan.IsTriggerAction = false;
    fan.TriggerID = 0;
}

void DisconnectFansIfAreaIsGone(EditedMap& map, int triggerNumber) {
    if (CountAreasWithNumber(map, triggerNumber) > 0) return;
    std::vector<Vector2Int> fanCells;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
        if (fan && fan->IsTriggerAction && fan->TriggerID == triggerNumber) fanCells.push_back(cell);
    }
    for (const Vector2Int fanCell : fanCells) ClearTrigger(map, fanCell);
}

}  // namespace Orvanta
