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

std::optional<CellArea> AreaOfAll(const EditedMap& map, const PlacedGroup& group) {
    std::optional<CellArea> all;
    const auto widen = [&all](const CellArea& area) { all = CellArea::Around(all, area); };
    for (const Vector2Int cell : group.Ground) widen({cell});
    for (const Vector2Int cell : group.Objects) widen(GetWholeAreaOf(*map.Find<PlacedObject>(cell)));
    for (const Vector2Int cell : group.Decorations)
        widen(GetAreaOf(map, cell, *map.Find<PlacedDecoration>(cell)));
    return all;
}

CellSet Moved(const CellSet& cells, Vector2Int way) {
    CellSet moved;
    for (const Vector2Int cell : cells) moved.insert(cell + way);
    return moved;
}

// ------------------------------------------------------------------------------------------- on the way

// The content of a group at its new place.
struct Things {
    Cells<Terrain> Ground;
    Cells<PlacedObject> Objects;
    Cells<PlacedDecoration> Decorations;

    Things(const EditedMap& map, const PlacedGroup& group, Vector2Int way)
        : Ground(Of<Terrain>(map, group.Ground, way)),
          Objects(Of<PlacedObject>(map, group.Objects, way)),
          Decorations(Of<PlacedDecoration>(map, group.Decorations, way)) {
        for (auto& [cell, object] : Objects) {
            object.SetGrid(cell);
            if (auto* rail = std::get_if<UserInteractionRailSave>(&object.Save))
                rail->TargetGrid = {rail->TargetGrid.X + way.x, rail->TargetGrid.Y + way.y};
        }
    }

private:
    template <class T>
    static Cells<T> Of(const EditedMap& map, const CellSet& cells, Vector2Int way) {
        Cells<T> found;
        for (const Vector2Int cell : cells)
            if (const T* thing = map.Find<T>(cell)) found.emplace(cell + way, *thing);
        return found;
    }
};

EditResult CheckRoom(
    const EditedMap& map, const Things& things, const std::vector<CellArea>& startsAndGoals) {
    const CellArea room = GetMapArea();
    for (const auto& [cell, terrain] : things.Ground) {
        if (!room.Has(cell)) return EditResult::OutsideMap;
        if (IsGroundOnStart(map, cell, terrain)) return EditResult::Taken;
    }
    for (const auto& [cell, decoration] : things.Decorations)
        if (!room.HasAll(GetAreaOf(map, cell, decoration))) return EditResult::OutsideMap;
    for (const auto& [cell, object] : things.Objects) {
        if (!room.HasAll(GetWholeAreaOf(object))) return EditResult::OutsideMap;
        const CellArea area = GetAreaOf(object);
        if (std::ranges::any_of(startsAndGoals, [&area](const CellArea& one) { return one.Overlaps(area); }))
            return EditResult::Taken;
    }
    return EditResult::Done;
}

// Doesn't consider that the copies may replace something, which would reduce the numbers.
EditResult CheckCounts(const EditedMap& map, const Things& copies) {
    const auto& config = *DataManager::GameConfig;
    const auto count = [&copies](InteractionType type) {
        return int(std::ranges::count_if(
            copies.Objects, [type](const auto& one) { return one.second.Type() == type; }));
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
    std::map<int, int> numbers;
    int next = GetFreeTriggerNumber(map);
    for (auto& [cell, object] : copies)
        if (auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
            area->TriggerID = numbers[area->TriggerID] = next++;
    for (auto& [cell, object] : copies)
        if (auto* fan = std::get_if<UserWindmillSave>(&object.Save); fan && numbers.contains(fan->TriggerID))
            fan->TriggerID = numbers[fan->TriggerID];
}

void TakeAway(EditedMap& map, const PlacedGroup& group) {
    for (const Vector2Int cell : group.Ground) map.Set<Terrain>(cell, {});
    for (const Vector2Int cell : group.Objects) map.Set<PlacedObject>(cell, {});
    for (const Vector2Int cell : group.Decorations) map.Set<PlacedDecoration>(cell, {});
}

void MakeRoomForAll(EditedMap& map, const Things& things, const CellArea& area) {
    ClearInteractionInfosByTiles(map, things.Ground, area);
    for (const auto& [cell, object] : things.Objects) {
        ClearInteractionInfoOnCell(map, cell, true);
        MakeRoom(map, object);
    }
    for (const auto& [cell, decoration] : things.Decorations)
        ClearDecorationBySize(map, GetAreaOf(map, cell, decoration));
}

// Adds the copies to the order of the checkpoints and to the links. `before` is the setup before the copies
// replaced anything.
void AddCopiesToSetup(EditedMap& map, const MapSetup& before, const CellSet& originals, Vector2Int way) {
    MapSetup setup = map.Setup();
    for (const Vector2Int cell : before.CheckPoints)
        if (originals.contains(cell)) setup.CheckPoints.push_back(cell + way);
    for (const MapLinks links : AllLinks)
        for (const auto& [start, end] : before.*links)
            if (originals.contains(start) && originals.contains(end))
                (setup.*links).emplace_back(start + way, end + way);
    map.SetSetup(setup);
}

// Restores the order of the save points after moving or copying a group. Copies come last, and replaced save
// points are left out.
void NumberSavePointsAsBefore(EditedMap& map, const std::vector<Vector2Int>& before, const CellSet& originals,
    Vector2Int way, bool isCopy) {
    std::vector<Vector2Int> order, copies;
    for (const Vector2Int cell : before) {
        const bool belongs = originals.contains(cell), isReplaced = originals.contains(cell - way);
        if (belongs) (isCopy ? copies : order).push_back(cell + way);
        if ((!belongs || isCopy) && !isReplaced) order.push_back(cell);
    }
    std::ranges::copy(copies, std::back_inserter(order));
    std::erase_if(order, [&map](Vector2Int cell) {
        const PlacedObject* there = map.Find<PlacedObject>(cell);
        return !there || there->Type() != InteractionType::SavePoint;
    });
    NumberSavePoints(map, order);
}

// Ends the ride of all objects whose rail is gone, including objects outside of the group.
void EndLostRides(EditedMap& map) {
    std::vector<Vector2Int> riders;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Rides) riders.push_back(cell);
    for (const Vector2Int cell : riders) EndRide(map, cell);
}

// Objects of a group can overlap each other if some of them ride a rail. So they are placed without removing
// what they cover. Only those that get on or off a rail are then placed again by PutObject.
void PutAll(EditedMap& map, const Things& things) {
    for (const auto& [cell, terrain] : things.Ground) map.Set<Terrain>(cell, terrain);
    for (const auto& [cell, decoration] : things.Decorations) map.Set<PlacedDecoration>(cell, decoration);
    for (const auto& [cell, object] : things.Objects) map.Set<PlacedObject>(cell, object);
    for (const auto& [cell, object] : things.Objects) {
        const bool rides = CanRide(object.Type()) && FindRailByCenter(map, cell);
        if (rides == bool(object.Rides) || !map.Find<PlacedObject>(cell)) continue;
        map.Set<PlacedObject>(cell, {});
        PutObject(map, object, cell);
    }
}

}  // namespace

PlacedGroup PlacedGroup::Moved(Vector2Int way) const {
    return {{Frame.Start + way, Frame.Size}, Orvanta::Moved(Ground, way), Orvanta::Moved(Objects, way),
        Orvanta::Moved(Decorations, way)};
}

// Things can be larger than the rectangle, and others begin in the frame around them.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area) {
    PlacedGroup group{area, CellsIn<Terrain>(map, area), CellsIn<PlacedObject>(map, area),
        CellsIn<PlacedDecoration>(map, area)};
    std::erase_if(group.Objects,
        [&map](Vector2Int cell) { return IsStartOrGoal(map.Find<PlacedObject>(cell)->Type()); });
    const std::optional<CellArea> all = AreaOfAll(map, group);
    if (!all) return {};
    group.Frame = *all;
    return area.HasAll(*all) ? group : FindGroup(map, *all);
}

EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int way, bool isCopy) {
    if (way == Vector2Int()) return EditResult::Done;
    Things things(map, group, way);
    if (isCopy) RenumberTriggers(map, things.Objects);
    std::vector<CellArea> startsAndGoals;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (IsStartOrGoal(object.Type()) && !group.Objects.contains(cell))
            startsAndGoals.push_back(GetAreaOf(object));
    EditResult result = CheckRoom(map, things, startsAndGoals);
    if (result == EditResult::Done && isCopy) result = CheckCounts(map, things);
    if (result != EditResult::Done) return result;

    const EditedMap::Edit edit(map);
    const MapSetup before = map.Setup();
    const std::vector<Vector2Int> savePoints = GetSavePoints(map);
    if (!isCopy) TakeAway(map, group);
    MakeRoomForAll(map, things, group.Moved(way).Frame);
    if (isCopy)
        AddCopiesToSetup(map, before, group.Objects, way);
    else
        RenameObjects(map, [&](Vector2Int cell) { return group.Objects.contains(cell) ? cell + way : cell; });
    PutAll(map, things);
    NumberSavePointsAsBefore(map, savePoints, group.Objects, way, isCopy);
    EndLostRides(map);
    // The group may have replaced the trigger area of a fan.
    for (const auto& [cell, object] : things.Objects)
        if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save)) FreeFansOf(map, fan->TriggerID);
    for (const CellArea& frame : {group.Frame, group.Moved(way).Frame})
        RepaintTargetCells(map, frame.Grown(1));
    return EditResult::Done;
}

void EraseGroup(EditedMap& map, const PlacedGroup& group) {
    const EditedMap::Edit edit(map);
    for (const Vector2Int cell : group.Objects) ClearInteractionInfoOnCell(map, cell, true);
    for (const Vector2Int cell : group.Ground) map.Set<Terrain>(cell, {});
    for (const Vector2Int cell : group.Decorations) map.Set<PlacedDecoration>(cell, {});
    RepaintTargetCells(map, group.Frame.Grown(1));
}

}  // namespace Orvanta
