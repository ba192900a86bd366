#include "level/editor/Triggers.h"

namespace Orvanta {

// The numbers of fans count too, because fans in older maps can refer to an area that no longer exists.
int GetFreeTriggerNumber(const EditedMap& map) {
    int highest = 0;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        if (const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
            highest = std::max(highest, area->TriggerID);
        if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save); fan && fan->IsTriggerAction)
            highest = std::max(highest, fan->TriggerID);
    }
    return highest + 1;
}

void SetTrigger(EditedMap& map, Vector2Int area, Vector2Int fan) {
    const EditedMap::Edit edit(map);
    int alike = 0;
    PlacedObject trigger = *map.Find<PlacedObject>(area), started = *map.Find<PlacedObject>(fan);
    auto& from = std::get<UserTriggerAreaSave>(trigger.Save);
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const auto* other = std::get_if<UserTriggerAreaSave>(&object.Save))
            alike += other->TriggerID == from.TriggerID;
    // Older maps can have areas with the same number.
    if (alike > 1) from.TriggerID = GetFreeTriggerNumber(map);
    auto& to = std::get<UserWindmillSave>(started.Save);
    to.TriggerID = from.TriggerID;
    to.IsTriggerAction = true;
    map.Set<PlacedObject>(area, trigger);
    map.Set<PlacedObject>(fan, started);
}

template <class Fits>
static std::optional<Vector2Int> FindArea(const EditedMap& map, const Fits& fits) {
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save); area && fits(object, *area))
            return cell;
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
    const EditedMap::Edit edit(map);
    PlacedObject free = *map.Find<PlacedObject>(fan);
    auto& save = std::get<UserWindmillSave>(free.Save);
    save.IsTriggerAction = false;
    save.TriggerID = 0;
    map.Set<PlacedObject>(fan, free);
}

void ForgetLostTrigger(const EditedMap& map, UserWindmillSave& fan) {
    if (FindArea(map, [&fan](const auto&, const auto& area) { return area.TriggerID == fan.TriggerID; }))
        return;
    fan.IsTriggerAction = false;
    fan.TriggerID = 0;
}

void FreeFansOf(EditedMap& map, int trigger) {
    std::vector<Vector2Int> fans;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* fan = std::get_if<UserWindmillSave>(&object.Save);
        if (fan && fan->IsTriggerAction && fan->TriggerID == trigger && !GetTriggerOf(map, cell))
            fans.push_back(cell);
    }
    for (const Vector2Int fan : fans) ClearTrigger(map, fan);
}

}  // namespace Orvanta
