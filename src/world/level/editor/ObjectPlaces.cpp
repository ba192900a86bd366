/*
 * Checks a place, clears it, stores an object there, and keeps the cells in the map's setup in
 * step with objects that move. CheckPlace changes nothing and stops at the first obstacle, while
 * PlaceObject goes ahead whatever is there. PlaceObject relies on MakeRoom to empty the covered
 * cells before it stores the object.
 */
#include "level/editor/ObjectPlaces.h"

#include "data/maps/EditorInfoData.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/Rails.h"
#include "level/editor/Triggers.h"

namespace Orvanta {

EditResult CheckPlace(
    const EditedMap& map, const CellArea& area, Vector2Int origin, std::optional<Vector2Int> ignoredObject) {
    if (!GetMapArea().HasAll(area)) return EditResult::OutsideMap;
    for (const Vector2Int cell : GetObjectsOnArea(map, area)) {
        const InteractionType type = map.Find<PlacedObject>(cell)->Type();
        const bool isObstacle = IsStartOrGoal(type) || (type == InteractionType::Rail && cell == origin);
        // An empty `ignoredObject` is unequal to every cell, so each obstacle counts then.
        if (isObstacle && cell != ignoredObject) return EditResult::Taken;
    }
    return EditResult::Done;
}

void MakeRoom(EditedMap& map, const PlacedObject& object) {
    const CellArea area = GetAreaOf(object);
    for (const Vector2Int cell : GetObjectsOnArea(map, area)) {
        const PlacedObject* covered = map.Find<PlacedObject>(cell);
        if (!covered) continue;  // the object disappeared together with one that was erased before
        if (!covered->RailRide || cell == object.Grid()) ClearInteractionInfoOnCell(map, cell);
    }
    if (DataManager::InteractionInfoData[object.Type()].TileType == InteractionTileType::Remove)
        ClearBlockInfoBySize(map, area);
}

void PlaceObject(EditedMap& map, PlacedObject object, Vector2Int cell) {
    object.SetGrid(cell);
    const bool isOnRail = FindRailByCenter(map, cell) && CanRide(object.Type());
    object.RailRide = isOnRail ? std::optional(PlacedObject::Ride()) : std::nullopt;
    // This comes after SetGrid, because the covered area depends on the object's cell, and before
    // Set, since the new object could otherwise be found in that area and erased.
    MakeRoom(map, object);
    map.Set<PlacedObject>(cell, object);
    if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save))
        DisconnectFansIfAreaIsGone(map, fan->TriggerID);
}

void UpdateCellsInSetup(EditedMap& map, const std::function<Vector2Int(Vector2Int)>& newCellOf) {
    // `newCellOf` is also called for the cells of objects that haven't moved, so it must return
    // those unchanged.
    MapSetup setup = map.Setup();
    for (Vector2Int& cell : setup.CheckPoints) cell = newCellOf(cell);
    if (setup.SpawnPoint) setup.SpawnPoint = newCellOf(*setup.SpawnPoint);
    for (const LinksMember links : AllLinksMembers)
        for (auto& [start, end] : setup.*links) {
            start = newCellOf(start);
            end = newCellOf(end);
        }
    map.SetSetup(setup);
}

}  // namespace Orvanta
