#include "level/editor/GroupPlacement.h"

#include <map>

#include "data/constants/GameConfigData.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlaces.h"
#include "level/editor/Rails.h"
#include "level/editor/Triggers.h"

namespace Orvanta {

namespace {

template <class T>
CellSet CellsIn(const EditedMap& map, const CellArea& area) {
    CellSet found;
    for (const auto& [cell, value] : map.All<T>())
        if (area.Has(cell)) found.insert(cell);
    return found;
}

std::optional<CellArea> AreaOfGroup(const EditedMap& map, const PlacedGroup& group) {
    std::optional<CellArea> total;
    const auto include = [&total](const CellArea& area) { total = CellArea::Around(total, area); };
    for (const Vector2Int cell : group.Ground) include({cell});
    for (const Vector2Int cell : group.Objects) include(GetWholeAreaOf(*map.Find<PlacedObject>(cell)));
    for (const Vector2Int cell : group.Decorations)
        include(GetAreaOf(map, cell, *map.Find<PlacedDecoration>(cell)));
    return total;
}

CellSet Moved(const CellSet& cells, Vector2Int offset) {
    CellSet moved;
    for (const Vector2Int cell : cells) moved.insert(cell + offset);
    return moved;
}

// ------------------------------------------------------------------------------------------- moving

// The content of a group at its new place.
struct MovedContent {
    Cells<Terrain> Ground;
    Cells<PlacedObject> Objects;
    Cells<PlacedDecoration> Decorations;

    MovedContent(const EditedMap& map, const PlacedGroup& group, Vector2Int offset)
        : Ground(Of<Terrain>(map, group.Ground, offset)),
          Objects(Of<PlacedObject>(map, group.Objects, offset)),
          Decorations(Of<PlacedDecoration>(map, group.Decorations, offset)) {
        for (auto& [cell, object] : Objects) {
            object.SetGrid(cell);
            if (auto* rail = std::get_if<UserInteractionRailSave>(&object.Save))
                rail->TargetGrid = {rail->TargetGrid.X + offset.x, rail->TargetGrid.Y + offset.y};
        }
    }

private:
    template <class T>
    static Cells<T> Of(const EditedMap& map, const CellSet& cells, Vector2Int offset) {
        Cells<T> found;
        for (const Vector2Int cell : cells)
            if (const T* content = map.Find<T>(cell)) found.emplace(cell + offset, *content);
        return found;
    }
};

EditResult CheckDestination(
    const EditedMap& map, const MovedContent& moved, const std::vector<CellArea>& startsAndGoals) {
    const CellArea mapArea = GetMapArea();
    for (const auto& [cell, terrain] : moved.Ground) {
        if (!mapArea.Has(cell)) return EditResult::OutsideMap;
        if (IsGroundOnStart(map, cell, terrain)) return EditResult::Taken;
    }
    for (const auto& [cell, decoration] : moved.Decorations)
        if (!mapArea.HasAll(GetAreaOf(map, cell, decoration))) return EditResult::OutsideMap;
    for (const auto& [cell, object] : moved.Objects) {
        if (!mapArea.HasAll(GetWholeAreaOf(object))) return EditResult::OutsideMap;
        const CellArea area = GetAreaOf(object);
        const auto overlaps = [&area](const CellArea& startOrGoal) { return startOrGoal.Overlaps(area); };
        if (std::ranges::any_of(startsAndGoals, overlaps)) return EditResult::Taken;
    }
    return EditResult::Done;
}

// Checks whether the copies exceed the limits of the map. Content that the copies will replace is counted
// too.
EditResult CheckCounts(const EditedMap& map, const MovedContent& copies) {
    const auto& config = *DataManager::GameConfig;
    const auto count = [&copies](InteractionType type) {
        return int(std::ranges::count_if(
            copies.Objects, [type](const auto& object) { return object.second.Type() == type; }));
    };
    const int colorBlocks = count(InteractionType::ColorBlock);
    if (GetTotalBlockCount(map) + int(copies.Ground.size()) + colorBlocks > config.LevelEditorBlockLimit)
        return EditResult::TooManyBlocks;
    if (GetInteractionCount(map) + int(copies.Objects.size()) - colorBlocks >
        config.LevelEditorInteractionLimit)
        return EditResult::TooManyInteractions;
    if (GetNpcCount(map) + count(InteractionType::Npc) > config.LevelEditorNpcLimit)
        return EditResult::TooManyNpcs;
    if (int(map.All<PlacedDecoration>().size() + copies.Decorations.size()) >
        config.LevelEditorDecorationLimit)
        return EditResult::TooManyDecorations;
    return EditResult::Done;
}

// Gives copied trigger areas new numbers, and changes the numbers in the copied fans accordingly.
void RenumberTriggers(const EditedMap& map, Cells<PlacedObject>& copies) {
    std::map<int, int> newNumbers;  // by the old one
    int nextNumber = GetFreeTriggerNumber(map);
    for (auto& [cell, object] : copies)
        if (auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
            area->TriggerID = newNumbers[area->TriggerID] = nextNumber++;
    for (auto& [cell, object] : copies)
        if (auto* fan = std::get_if<UserWindmillSave>(&object.Save);
            fan && newNumbers.contains(fan->TriggerID))
            fan->TriggerID = newNumbers[fan->TriggerID];
}

void RemoveGroup(EditedMap& map, const PlacedGroup& group) {
    for (const Vector2Int cell : group.Ground) map.Set<Terrain>(cell, {});
    for (const Vector2Int cell : group.Objects) map.Set<PlacedObject>(cell, {});
    for (const Vector2Int cell : group.Decorations) map.Set<PlacedDecoration>(cell, {});
}

void MakeRoomForGroup(EditedMap& map, const MovedContent& moved, const CellArea& area) {
    ClearInteractionInfosByTiles(map, moved.Ground, area);
    for (const auto& [cell, object] : moved.Objects) {
        ClearInteractionInfoOnCell(map, cell, RemoveRail);
        MakeRoom(map, object);
    }
    for (const auto& [cell, decoration] : moved.Decorations)
        ClearDecorationBySize(map, GetAreaOf(map, cell, decoration));
}

// Adds the copies to the order of the checkpoints and to the links. `setupBefore` is the setup before the
// copies replaced anything.
void AddCopiesToSetup(
    EditedMap& map, const MapSetup& setupBefore, const CellSet& originals, Vector2Int offset) {
    MapSetup setup = map.Setup();
    for (const Vector2Int cell : setupBefore.CheckPoints)
        if (originals.contains(cell)) setup.CheckPoints.push_back(cell + offset);
    for (const MapLinks links : AllLinks)
        for (const auto& [start, end] : setupBefore.*links)
            if (originals.contains(start) && originals.contains(end))
                (setup.*links).emplace_back(start + offset, end + offset);
    map.SetSetup(setup);
}

// Restores the order of the save points after moving or copying a group. Copies come last, and replaced save
// points are left out.
void RestoreSavePointOrder(EditedMap& map, const std::vector<Vector2Int>& previousOrder,
    const CellSet& groupObjects, Vector2Int offset, bool isCopy) {
    std::vector<Vector2Int> order, copies;
    for (const Vector2Int cell : previousOrder) {
        const bool isInGroup = groupObjects.contains(cell);
        const bool isReplaced = groupObjects.contains(cell - offset);
        const bool stays = (!isInGroup || isCopy) && !isReplaced;
        if (isInGroup) (isCopy ? copies : order).push_back(cell + offset);
        if (stays) order.push_back(cell);
    }
    std::ranges::copy(copies, std::back_inserter(order));
    std::erase_if(order, [&map](Vector2Int cell) {
        const PlacedObject* object = map.Find<PlacedObject>(cell);
        return !object || object->Type() != InteractionType::SavePoint;
    });
    NumberSavePoints(map, order);
}

// Ends the ride of all objects whose rail is gone, including objects outside of the group.
void EndRidesWithoutRail(EditedMap& map) {
    std::vector<Vector2Int> riders;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Rides) riders.push_back(cell);
    for (const Vector2Int cell : riders) EndRideWithoutRail(map, cell);
}

// Objects of a group can overlap each other if some of them ride a rail. So they are placed without removing
// what they cover. Only those that get on or off a rail are then placed again by PlaceObject.
void PlaceContent(EditedMap& map, const MovedContent& moved) {
    for (const auto& [cell, terrain] : moved.Ground) map.Set<Terrain>(cell, terrain);
    for (const auto& [cell, decoration] : moved.Decorations) map.Set<PlacedDecoration>(cell, decoration);
    for (const auto& [cell, object] : moved.Objects) map.Set<PlacedObject>(cell, object);
    for (const auto& [cell, object] : moved.Objects) {
        const bool isOnRail = CanRide(object.Type()) && FindRailByCenter(map, cell);
        if (isOnRail == bool(object.Rides) || !map.Find<PlacedObject>(cell)) continue;
        map.Set<PlacedObject>(cell, {});
        PlaceObject(map, object, cell);
    }
}

}  // namespace

PlacedGroup PlacedGroup::Moved(Vector2Int offset) const {
    return {{Frame.Start + offset, Frame.Size}, Orvanta::Moved(Ground, offset),
        Orvanta::Moved(Objects, offset), Orvanta::Moved(Decorations, offset)};
}

// Objects and decorations can extend beyond the area. The search is then repeated in the larger area that
// they cover, because other content can begin there.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area) {
    PlacedGroup group{area, CellsIn<Terrain>(map, area), CellsIn<PlacedObject>(map, area),
        CellsIn<PlacedDecoration>(map, area)};
    std::erase_if(group.Objects,
        [&map](Vector2Int cell) { return IsStartOrGoal(map.Find<PlacedObject>(cell)->Type()); });
    const std::optional<CellArea> frame = AreaOfGroup(map, group);
    if (!frame) return {};
    group.Frame = *frame;
    return area.HasAll(*frame) ? group : FindGroup(map, *frame);
}

// Returns the areas of the starts and goals that don't belong to the group.
static std::vector<CellArea> FindOtherStartsAndGoals(const EditedMap& map, const PlacedGroup& group) {
    std::vector<CellArea> areas;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (IsStartOrGoal(object.Type()) && !group.Objects.contains(cell)) areas.push_back(GetAreaOf(object));
    return areas;
}

static EditResult MoveOrCopy(EditedMap& map, const PlacedGroup& group, Vector2Int offset, bool isCopy) {
    if (offset == Vector2Int()) return EditResult::Done;
    MovedContent moved(map, group, offset);
    if (isCopy) RenumberTriggers(map, moved.Objects);
    EditResult result = CheckDestination(map, moved, FindOtherStartsAndGoals(map, group));
    if (result == EditResult::Done && isCopy) result = CheckCounts(map, moved);
    if (result != EditResult::Done) return result;

    const EditedMap::Edit edit(map);
    const MapSetup setupBefore = map.Setup();
    const std::vector<Vector2Int> savePointOrder = GetSavePoints(map);
    if (!isCopy) RemoveGroup(map, group);
    MakeRoomForGroup(map, moved, group.Moved(offset).Frame);
    if (isCopy)
        AddCopiesToSetup(map, setupBefore, group.Objects, offset);
    else
        UpdateObjectCells(
            map, [&](Vector2Int cell) { return group.Objects.contains(cell) ? cell + offset : cell; });
    PlaceContent(map, moved);
    RestoreSavePointOrder(map, savePointOrder, group.Objects, offset, isCopy);
    EndRidesWithoutRail(map);
    // The group may have replaced the trigger area of a fan.
    for (const auto& [cell, object] : moved.Objects)
        if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save))
            ClearLostTriggers(map, fan->TriggerID);
    for (const CellArea& frame : {group.Frame, group.Moved(offset).Frame})
        RepaintTargetCells(map, frame.Grown(1));
    return EditResult::Done;
}

EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset) {
    constexpr bool isCopy = false;
    return MoveOrCopy(map, group, offset, isCopy);
}
EditResult CopyGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset) {
    constexpr bool isCopy = true;
    return MoveOrCopy(map, group, offset, isCopy);
}

void EraseGroup(EditedMap& map, const PlacedGroup& group) {
    const EditedMap::Edit edit(map);
    for (const Vector2Int cell : group.Objects) ClearInteractionInfoOnCell(map, cell, RemoveRail);
    for (const Vector2Int cell : group.Ground) map.Set<Terrain>(cell, {});
    for (const Vector2Int cell : group.Decorations) map.Set<PlacedDecoration>(cell, {});
    RepaintTargetCells(map, group.Frame.Grown(1));
}

}  // namespace Orvanta
