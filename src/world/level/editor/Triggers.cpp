#include "level/editor/Triggers.h"

namespace Orvanta {

// Returns a number that no area and no fan has. In older maps, fans can refer to an area that no longer
// exists. Such a fan must not react to a new area.
int GetFreeTriggerNumber(const EditedMap& map) {
    int highest = 0;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save);
        const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
        if (area) highest = std::max(highest, area->TriggerID);
        if (fan && fan->IsTriggerAction) highest = std::max(highest, fan->TriggerID);
    }
    return highest + 1;
}

static int CountAreasWithNumber(const EditedMap& map, int triggerNumber) {
    return int(std::ranges::count_if(map.All<PlacedObject>(), [triggerNumber](const auto& entry) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&entry.second.Save);
        return area && area->TriggerID == triggerNumber;
    }));
}

void SetTrigger(EditedMap& map, Vector2Int area, Vector2Int fan) {
    const EditedMap::UndoStep undoStep(map);
    PlacedObject changedArea = *map.Find<PlacedObject>(area), changedFan = *map.Find<PlacedObject>(fan);
    auto& areaSave = std::get<UserTriggerAreaSave>(changedArea.Save);
    // In older maps, several areas can have the same number. This area then gets a new number, so that the
    // fan doesn't react to the others.
    if (CountAreasWithNumber(map, areaSave.TriggerID) > 1) areaSave.TriggerID = GetFreeTriggerNumber(map);
    auto& fanSave = std::get<UserWindmillSave>(changedFan.Save);
    fanSave.TriggerID = areaSave.TriggerID;
    fanSave.IsTriggerAction = true;
    map.Set<PlacedObject>(area, changedArea);
    map.Set<PlacedObject>(fan, changedFan);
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

std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fan) {
    const auto& save = std::get<UserWindmillSave>(map.Find<PlacedObject>(fan)->Save);
    if (!save.IsTriggerAction) return {};
    return FindArea(map, [&save](const auto&, const auto& area) { return area.TriggerID == save.TriggerID; });
}

void ClearTrigger(EditedMap& map, Vector2Int fan) {
    const EditedMap::UndoStep undoStep(map);
    PlacedObject changed = *map.Find<PlacedObject>(fan);
    auto& save = std::get<UserWindmillSave>(changed.Save);
    save.IsTriggerAction = false;
    save.TriggerID = 0;
    map.Set<PlacedObject>(fan, changed);
}

void ClearTriggerIfLost(const EditedMap& map, UserWindmillSave& fan) {
    const bool hasArea = CountAreasWithNumber(map, fan.TriggerID) > 0;
    if (hasArea) return;
    fan.IsTriggerAction = false;
    fan.TriggerID = 0;
}

void ClearLostTriggers(EditedMap& map, int triggerNumber) {
    if (CountAreasWithNumber(map, triggerNumber) > 0) return;
    std::vector<Vector2Int> fans;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
        if (fan && fan->IsTriggerAction && fan->TriggerID == triggerNumber) fans.push_back(cell);
    }
    for (const Vector2Int fan : fans) ClearTrigger(map, fan);
}

}  // namespace Orvanta
