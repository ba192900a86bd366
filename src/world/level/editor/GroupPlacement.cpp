#include "level/editor/GroupPlacement.h"

#include <algorithm>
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
    for (const Vector2Int cell : group.Ground) include(CellArea{cell});
    for (const Vector2Int cell : group.Objects) include(GetAreaWithWholeRail(*map.Find<PlacedObject>(cell)));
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

enum class GroupEdit { Move, Copy };

// The content of a group at its new place. Each piece is stored by the cell to which it is moved or copied.
struct ShiftedContent {
    Cells<Terrain> Ground;
    Cells<PlacedObject> Objects;
    Cells<PlacedDecoration> Decorations;

    ShiftedContent(const EditedMap& map, const PlacedGroup& group, Vector2Int offset)
        : Ground(ContentOf<Terrain>(map, group.Ground, offset)),
          Objects(ContentOf<PlacedObject>(map, group.Objects, offset)),
          Decorations(ContentOf<PlacedDecoration>(map, group.Decorations, offset)) {
        for (auto& [cell, object] : Objects) {
            object.SetGrid(cell);
            if (auto* rail = std::get_if<UserInteractionRailSave>(&object.Save))
                rail->TargetGrid = {rail->TargetGrid.X + offset.x, rail->TargetGrid.Y + offset.y};
        }
    }

private:
    template <class T>
    static Cells<T> ContentOf(const EditedMap& map, const CellSet& cells, Vector2Int offset) {
        Cells<T> moved;
        for (const Vector2Int cell : cells)
            if (const T* content = map.Find<T>(cell)) moved.emplace(cell + offset, *content);
        return moved;
    }
};

// Checks whether the content of the group can be placed. `startsAndGoals` are the areas of the starts and
// goals outside of the group, which must stay free.
EditResult CheckDestination(
    const EditedMap& map, const ShiftedContent& moved, const std::vector<CellArea>& startsAndGoals) {
    const CellArea mapArea = GetMapArea();
    for (const auto& [cell, terrain] : moved.Ground) {
        if (!mapArea.Has(cell)) return EditResult::OutsideMap;
        if (CellArea{cell}.OverlapsAny(startsAndGoals)) return EditResult::Taken;
    }
    for (const auto& [cell, decoration] : moved.Decorations)
        if (!mapArea.HasAll(GetAreaOf(map, cell, decoration))) return EditResult::OutsideMap;
    for (const auto& [cell, object] : moved.Objects) {
        if (!mapArea.HasAll(GetAreaWithWholeRail(object))) return EditResult::OutsideMap;
        if (GetAreaOf(object).OverlapsAny(startsAndGoals)) return EditResult::Taken;
    }
    return EditResult::Done;
}

// Checks whether the map would exceed its limits with the copies. Content that the copies will replace still
// counts.
EditResult CheckCounts(const EditedMap& map, const ShiftedContent& copies) {
    const auto& config = *DataManager::GameConfig;
    const auto countCopies = [&copies](InteractionType type) {
        return int(std::ranges::count_if(
            copies.Objects, [type](const auto& object) { return object.second.Type() == type; }));
    };
    const int copiedColorBlocks = countCopies(InteractionType::ColorBlock);  // they count as blocks
    const int blocks = GetTotalBlockCount(map) + int(copies.Ground.size()) + copiedColorBlocks;
    const int objects = GetInteractionCount(map) + int(copies.Objects.size()) - copiedColorBlocks;
    const int npcs = GetNpcCount(map) + countCopies(InteractionType::Npc);
    const int decorations = int(map.All<PlacedDecoration>().size() + copies.Decorations.size());
    if (blocks > config.LevelEditorBlockLimit) return EditResult::TooManyBlocks;
    if (objects > config.LevelEditorInteractionLimit) return EditResult::TooManyInteractions;
    if (npcs > config.LevelEditorNpcLimit) return EditResult::TooManyNpcs;
    if (decorations > config.LevelEditorDecorationLimit) return EditResult::TooManyDecorations;
    return EditResult::Done;
}

// Gives the copied trigger areas new numbers. A fan refers to its area by this number, so a copied fan gets
// the new number too if its area was also copied.
void RenumberTriggers(const EditedMap& map, Cells<PlacedObject>& copies) {
    std::map<int, int> newNumbers;  // by the previous number
    int minNumber = 1;
    for (auto& [cell, object] : copies) {
        auto* area = std::get_if<UserTriggerAreaSave>(&object.Save);
        if (!area) continue;
        const int newNumber = GetFreeTriggerNumber(map, minNumber);
        newNumbers[area->TriggerID] = newNumber;
        area->TriggerID = newNumber;
        minNumber = newNumber + 1;  // the copies aren't on the map yet, so their numbers still count as free
    }
    for (auto& [cell, object] : copies) {
        auto* fan = std::get_if<UserWindmillSave>(&object.Save);
        if (fan && newNumbers.contains(fan->TriggerID)) fan->TriggerID = newNumbers[fan->TriggerID];
    }
}

void RemoveGroup(EditedMap& map, const PlacedGroup& group) {
    for (const Vector2Int cell : group.Ground) map.Remove<Terrain>(cell);
    for (const Vector2Int cell : group.Objects) map.Remove<PlacedObject>(cell);
    for (const Vector2Int cell : group.Decorations) map.Remove<PlacedDecoration>(cell);
}

void MakeRoomForGroup(EditedMap& map, const ShiftedContent& moved, const CellArea& area) {
    ClearInteractionInfosByTiles(map, moved.Ground, area);
    for (const auto& [cell, object] : moved.Objects) {
        ClearInteractionInfoOnCell(map, cell, RemoveRail);
        MakeRoom(map, object);
    }
    for (const auto& [cell, decoration] : moved.Decorations)
        ClearDecorationBySize(map, GetAreaOf(map, cell, decoration));
}

// Adds the copied checkpoints to the end of the race, and links the copies like their originals. A copy can
// replace an original, which is then removed from the map's setup. `previousSetup`, the setup before the
// edit, still contains the checkpoints and links of all originals.
void AddCopiesToSetup(
    EditedMap& map, const MapSetup& previousSetup, const CellSet& originals, Vector2Int offset) {
    MapSetup setup = map.Setup();
    for (const Vector2Int cell : previousSetup.CheckPoints)
        if (originals.contains(cell)) setup.CheckPoints.push_back(cell + offset);
    for (const LinksMember links : AllLinksMembers)
        for (const auto& [start, end] : previousSetup.*links)
            if (originals.contains(start) && originals.contains(end))
                (setup.*links).push_back({start + offset, end + offset});
    map.SetSetup(setup);
}

// Ends the ride of all objects whose rail is gone, including objects outside of the group.
void EndRidesWithoutRail(EditedMap& map) {
    std::vector<Vector2Int> riders;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.RailRide) riders.push_back(cell);
    for (const Vector2Int cell : riders) EndRideWithoutRail(map, cell);
}

// Starts the ride of moved objects that are now on a rail, and ends the ride of those that have left theirs.
// To do so, places these objects again with PlaceObject, which also removes what they cover.
void UpdateRides(EditedMap& map, const Cells<PlacedObject>& movedObjects) {
    for (const auto& [cell, object] : movedObjects) {
        const bool wasOnRail = object.RailRide.has_value();
        const bool isOnRail = CanRide(object.Type()) && FindRailByCenter(map, cell);
        const bool isStillThere = map.Find<PlacedObject>(cell);  // PlaceObject can remove other objects
        if (isOnRail == wasOnRail || !isStillThere) continue;
        map.Remove<PlacedObject>(cell);  // so that PlaceObject doesn't erase the object and its links
        PlaceObject(map, object, cell);
    }
}

// Places the content without removing what it covers, because objects of a group can overlap each other if
// some of them ride a rail.
void PlaceContent(EditedMap& map, const ShiftedContent& moved) {
    for (const auto& [cell, terrain] : moved.Ground) map.Set<Terrain>(cell, terrain);
    for (const auto& [cell, decoration] : moved.Decorations) map.Set<PlacedDecoration>(cell, decoration);
    for (const auto& [cell, object] : moved.Objects) map.Set<PlacedObject>(cell, object);
    UpdateRides(map, moved.Objects);
}

}  // namespace

PlacedGroup PlacedGroup::Moved(Vector2Int offset) const {
    return {.Frame = {Frame.Start + offset, Frame.Size},
        .Ground = Orvanta::Moved(Ground, offset),
        .Objects = Orvanta::Moved(Objects, offset),
        .Decorations = Orvanta::Moved(Decorations, offset)};
}

// Finds the content of the area. If objects or decorations extend beyond the area, the search is repeated in
// the area around all found content, because it can contain more.
std::optional<PlacedGroup> FindGroup(const EditedMap& map, const CellArea& area) {
    PlacedGroup group{.Ground = CellsIn<Terrain>(map, area),
        .Objects = CellsIn<PlacedObject>(map, area),
        .Decorations = CellsIn<PlacedDecoration>(map, area)};
    // Groups can be copied and erased. But the start can't be erased, and a map can have only one goal.
    std::erase_if(group.Objects,
        [&map](Vector2Int cell) { return IsStartOrGoal(map.Find<PlacedObject>(cell)->Type()); });
    const std::optional<CellArea> frame = AreaOfGroup(map, group);
    if (!frame) return {};
    group.Frame = *frame;
    return area.HasAll(*frame) ? group : FindGroup(map, *frame);
}

static EditResult MoveOrCopy(
    EditedMap& map, const PlacedGroup& group, Vector2Int offset, GroupEdit groupEdit) {
    if (offset == Vector2Int()) return EditResult::Done;
    const bool isCopy = groupEdit == GroupEdit::Copy;
    const CellArea newFrame = group.Moved(offset).Frame;
    ShiftedContent moved(map, group, offset);
    if (isCopy) RenumberTriggers(map, moved.Objects);
    EditResult result = CheckDestination(map, moved, FindStartsAndGoals(map, group.Objects));
    if (result == EditResult::Done && isCopy) result = CheckCounts(map, moved);
    if (result != EditResult::Done) return result;

    const EditedMap::UndoStep undoStep(map);
    const MapSetup previousSetup = map.Setup();
    const std::vector<Vector2Int> savePointOrder = GetSavePoints(map);
    if (!isCopy) RemoveGroup(map, group);
    MakeRoomForGroup(map, moved, newFrame);
    if (isCopy)
        AddCopiesToSetup(map, previousSetup, group.Objects, offset);
    else
        UpdateCellsInSetup(
            map, [&](Vector2Int cell) { return group.Objects.contains(cell) ? cell + offset : cell; });
    PlaceContent(map, moved);
    RestoreSavePointOrder(map, savePointOrder, group.Objects, offset, isCopy);
    EndRidesWithoutRail(map);
    // If the group has replaced a trigger area, the fans of this area must blow at intervals again.
    // MakeRoomForGroup has changed the fans on the map, but those of the group were only placed afterwards.
    for (const auto& [cell, object] : moved.Objects)
        if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save))
            DisconnectFansIfAreaIsGone(map, fan->TriggerID);
    // Ground that bordered on the group, or borders on it now, can need another style.
    RepaintTargetCells(map, group.Frame.Grown(1));
    RepaintTargetCells(map, newFrame.Grown(1));
    return EditResult::Done;
}

EditResult MoveGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset) {
    return MoveOrCopy(map, group, offset, GroupEdit::Move);
}

EditResult CopyGroup(EditedMap& map, const PlacedGroup& group, Vector2Int offset) {
    return MoveOrCopy(map, group, offset, GroupEdit::Copy);
}

void EraseGroup(EditedMap& map, const PlacedGroup& group) {
    const EditedMap::UndoStep undoStep(map);
    for (const Vector2Int cell : group.Objects) ClearInteractionInfoOnCell(map, cell, RemoveRail);
    for (const Vector2Int cell : group.Ground) map.Remove<Terrain>(cell);
    for (const Vector2Int cell : group.Decorations) map.Remove<PlacedDecoration>(cell);
    RepaintTargetCells(map, group.Frame.Grown(1));
}

}  // namespace Orvanta
