#include "level/editor/ObjectPlacement.h"

#include "data/constants/GameConfigData.h"
#include "data/maps/EditorInfoData.h"
#include "level/editor/ObjectPlaces.h"
#include "level/editor/Rails.h"
#include "level/editor/Triggers.h"

namespace Orvanta {

namespace {

const InteractionInfoData& InfoOf(const PlacedObject& object) {
    return DataManager::InteractionInfoData[object.Type()];
}

// ---------------------------------------------------------------------------------- orders and links

void RemoveFromSetup(EditedMap& map, Vector2Int cell) {
    MapSetup setup = map.Setup();
    std::erase(setup.CheckPoints, cell);
    if (setup.SpawnPoint == cell) setup.SpawnPoint.reset();
    for (const LinksMember links : AllLinksMembers)
        std::erase_if(setup.*links, [cell](const MapSetup::Link& link) { return link.Has(cell); });
    map.SetSetup(setup);
}

void AddToSetup(EditedMap& map, const PlacedObject& object) {
    MapSetup setup = map.Setup();
    if (object.Type() == InteractionType::CheckPoint) setup.CheckPoints.push_back(object.Grid());
    if (object.Type() == InteractionType::SpawnPoint && !setup.SpawnPoint) setup.SpawnPoint = object.Grid();
    map.SetSetup(setup);
}

// ---------------------------------------------------------------------------------- limits of a map

// Checks whether the map can have `addedCount` more objects of the type.
EditResult CheckCount(const EditedMap& map, InteractionType type, int addedCount) {
    const auto& config = *DataManager::GameConfig;
    if (type == InteractionType::ColorBlock) {  // counts as ground, not as an object
        const bool hasRoom = GetTotalBlockCount(map) + addedCount <= config.LevelEditorBlockLimit;
        return hasRoom ? EditResult::Done : EditResult::TooManyBlocks;
    }
    if (type == InteractionType::Npc && GetNpcCount(map) + addedCount > config.LevelEditorNpcLimit)
        return EditResult::TooManyNpcs;
    const bool hasRoom = GetInteractionCount(map) + addedCount <= config.LevelEditorInteractionLimit;
    return hasRoom ? EditResult::Done : EditResult::TooManyInteractions;
}

// If the map can have only one object of this type, returns the cell of the existing one.
std::optional<Vector2Int> FindSingleInstance(const EditedMap& map, InteractionType type) {
    const bool isSingle =
        type == InteractionType::GoalArea ||
        (type == InteractionType::SpawnPoint && map.Setup().ModeType == ModeType::TimeAttack);
    if (!isSingle) return {};
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Type() == type) return cell;
    return {};
}

// Returns the places of the four runners, as offsets from the start.
decltype(UserSpawnPointSave::SubPoints) GetRunnerOffsets(ModeType mode) {
    if (mode == ModeType::TimeAttack) return {Grid(), Grid(), Grid(), Grid()};
    return {Grid{3, 0}, Grid{1, 0}, Grid{-1, 0}, Grid{-3, 0}};
}

// Sets those settings of a new object that depend on the map.
void SetMapDependentSettings(PlacedObject& object, const EditedMap& map) {
    if (auto* point = std::get_if<UserSavePointSave>(&object.Save))
        // This index is higher than all others, so the new save point becomes the last one.
        // RenumberSavePoints then closes the gap between the indices.
        point->Index = int(map.All<PlacedObject>().size());
    if (auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
        area->TriggerID = GetFreeTriggerNumber(map);
    if (auto* start = std::get_if<UserSpawnPointSave>(&object.Save))
        start->SubPoints = GetRunnerOffsets(map.Setup().ModeType);
}

EditResult CheckNewObject(const EditedMap& map, const InteractionSave& settings, Vector2Int cell) {
    PlacedObject object{.Save = settings};
    object.SetGrid(cell);
    return CheckPlace(map, GetAreaOf(object), cell);
}

// Call CheckNewObject before, since this function doesn't check the place.
void PlaceNewObject(EditedMap& map, const InteractionSave& settings, Vector2Int cell) {
    PlacedObject object{.Save = settings};
    object.SetGrid(cell);
    SetMapDependentSettings(object, map);
    PlaceObject(map, object, cell);
    AddToSetup(map, object);
    if (object.Type() == InteractionType::SavePoint) RenumberSavePoints(map);
}

}  // namespace

bool IsPermanent(const EditedMap& map, const PlacedObject& object) {
    return map.Setup().SpawnPoint == object.Grid() ||
           (object.Type() == InteractionType::GoalArea && map.Setup().ModeType == ModeType::TimeAttack);
}

std::vector<Vector2Int> GetSavePoints(const EditedMap& map) {
    std::vector<std::pair<int, Vector2Int>> cellsByIndex;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const auto* point = std::get_if<UserSavePointSave>(&object.Save))
            cellsByIndex.emplace_back(point->Index, cell);
    std::ranges::stable_sort(cellsByIndex, {}, &std::pair<int, Vector2Int>::first);
    std::vector<Vector2Int> points;
    for (const auto& [index, cell] : cellsByIndex) points.push_back(cell);
    return points;
}

static void NumberSavePoints(EditedMap& map, const std::vector<Vector2Int>& order) {
    for (size_t i = 0; i < order.size(); ++i) {
        PlacedObject point = *map.Find<PlacedObject>(order[i]);
        std::get<UserSavePointSave>(point.Save).Index = int(i);
        map.Set<PlacedObject>(order[i], point);
    }
}

void RenumberSavePoints(EditedMap& map) {
    NumberSavePoints(map, GetSavePoints(map));
}

void RestoreSavePointOrder(EditedMap& map, const std::vector<Vector2Int>& previousOrder,
    const CellSet& originals, Vector2Int offset, bool isCopy) {
    const auto sortKey = [&](Vector2Int savePoint) {
        const Vector2Int originalCell = savePoint - offset;
        // If there was an object to move or copy on `originalCell`, that object or its copy is now the save
        // point, because a cell has room for only one object.
        const bool wasMovedOrCopied = originals.contains(originalCell);
        const Vector2Int previousCell = wasMovedOrCopied ? originalCell : savePoint;
        const auto previousPosition = std::ranges::find(previousOrder, previousCell) - previousOrder.begin();
        return std::pair(wasMovedOrCopied && isCopy, previousPosition);
    };
    std::vector<Vector2Int> savePoints = GetSavePoints(map);
    std::ranges::stable_sort(savePoints, {}, sortKey);
    NumberSavePoints(map, savePoints);
}

// --------------------------------------------------------------------------------------------- finding

std::vector<Vector2Int> GetObjectsOnArea(const EditedMap& map, const CellArea& area) {
    std::vector<Vector2Int> found;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (GetAreaOf(object).Overlaps(area)) found.push_back(cell);
    return found;
}

// True if players see a part of the object on a cell that the object doesn't cover. Goals are taller than the
// area that they cover, and runners are displayed beside the cell of the start.
static bool IsVisibleOn(const PlacedObject& object, Vector2Int cell) {
    const Vector2Int offset = cell - object.Grid();
    if (const auto* start = std::get_if<UserSpawnPointSave>(&object.Save))
        return std::ranges::any_of(start->SubPoints, [offset](const std::optional<Grid>& runnerOffset) {
            return runnerOffset && Vector2Int(*runnerOffset) == offset;
        });
    return offset.x == 0 && offset.y > 0 && offset.y < InfoOf(object).SeenHeight;
}

std::optional<Vector2Int> FindObjectAt(const EditedMap& map, Vector2Int cell) {
    const std::vector<Vector2Int> objectCells = GetObjectsOnArea(map, CellArea{cell});
    const auto isRail = [&map](Vector2Int objectCell) {
        return map.Find<PlacedObject>(objectCell)->Type() == InteractionType::Rail;
    };
    const auto firstExceptRails = std::ranges::find_if_not(objectCells, isRail);
    if (firstExceptRails != objectCells.end()) return *firstExceptRails;
    if (!objectCells.empty()) return objectCells.front();  // a rail
    const bool hasGround = map.Find<Terrain>(cell);
    if (hasGround) return {};
    // The cell is empty. But the picture of an object can be larger than the area that the object covers. If
    // the player sees such an object on this cell, the player means that object.
    for (const auto& [origin, object] : map.All<PlacedObject>())
        if (IsVisibleOn(object, cell)) return origin;
    return {};
}

// --------------------------------------------------------------------------------------------- placing

// Places two linked objects: an entrance, and an exit to the right of it.
static EditResult PlacePair(EditedMap& map, const InteractionSave& settings, Vector2Int entrance) {
    const PlacedObject object{.Save = settings};
    const Vector2Int exit = entrance + Vector2Int{InfoOf(object).Width + 1, 0};
    constexpr int addedCount = 2;
    EditResult result = CheckCount(map, object.Type(), addedCount);
    if (result == EditResult::Done) result = CheckNewObject(map, settings, exit);
    if (result == EditResult::Done) result = CheckNewObject(map, settings, entrance);
    if (result != EditResult::Done) return result;

    const EditedMap::UndoStep undoStep(map);
    PlaceNewObject(map, settings, entrance);
    PlaceNewObject(map, settings, exit);
    SetConnection(map, entrance, exit);
    return EditResult::Done;
}

// Places an object, or moves the existing one if the map can have only one of this type.
EditResult ConfirmInteractionPlacement(EditedMap& map, const InteractionSave& settings, Vector2Int cell) {
    const PlacedObject object{.Save = settings};
    const InteractionType type = object.Type();
    const std::optional<Vector2Int> onlyInstance = FindSingleInstance(map, type);
    if (onlyInstance) return ReplaceTargetGrid(map, *onlyInstance, cell);  // moves it
    cell = SnapToRail(map, object, cell);
    const bool comesInPairs = type == InteractionType::TeleportArea || type == InteractionType::Waygate;
    if (comesInPairs) return PlacePair(map, settings, cell);
    constexpr int addedCount = 1;
    EditResult result = CheckCount(map, type, addedCount);
    if (result == EditResult::Done) result = CheckNewObject(map, settings, cell);
    if (result != EditResult::Done) return result;
    const EditedMap::UndoStep undoStep(map);
    PlaceNewObject(map, settings, cell);
    return EditResult::Done;
}

// Places as many objects as fit between `start` and `end`, beginning at `start`.
static EditResult FillWithObjects(
    EditedMap& map, const InteractionSave& settings, Vector2Int start, Vector2Int end) {
    const PlacedObject object{.Save = settings};
    const InteractionInfoData& kind = InfoOf(object);
    const Vector2Int available = CellArea::Between(start, end).Size;
    const Vector2Int count{std::max(1, available.x / kind.Width), std::max(1, available.y / kind.Height)};
    const Vector2Int size{count.x * kind.Width, count.y * kind.Height};
    // The first object stands on `start`, and the others follow in the direction of the drag. So after a drag
    // to the left or down, the lower left object isn't the first one.
    Vector2Int lowerLeft = start;
    if (end.x < start.x) lowerLeft.x -= (count.x - 1) * kind.Width;
    if (end.y < start.y) lowerLeft.y -= (count.y - 1) * kind.Height;
    EditResult result = CheckCount(map, object.Type(), count.x * count.y);
    if (result == EditResult::Done) result = CheckPlace(map, {lowerLeft, size}, lowerLeft);
    if (result != EditResult::Done) return result;
    const EditedMap::UndoStep undoStep(map);
    CellArea{{}, count}.ForEach([&](Vector2Int index) {
        const Vector2Int cell = lowerLeft + Vector2Int{index.x * kind.Width, index.y * kind.Height};
        // The whole area is already checked, so the only obstacle can be a rail that begins on this cell.
        const bool isFree = CheckNewObject(map, settings, cell) == EditResult::Done;
        if (isFree) PlaceNewObject(map, settings, cell);
    });
    return EditResult::Done;
}

static InteractionSave WithSize(InteractionSave settings, Vector2Int size) {
    if (auto* area = std::get_if<UserTriggerAreaSave>(&settings)) {
        area->Width = size.x;
        area->Height = size.y;
    }
    if (auto* area = std::get_if<UserTutorialTriggerSave>(&settings)) {
        area->TriggerWidth = size.x;
        area->TriggerHeight = size.y;
    }
    return settings;
}

EditResult CreateInteractionPlacements(
    EditedMap& map, const InteractionSave& settings, Vector2Int start, Vector2Int end) {
    if (!GetMapArea().Has(start) || !GetMapArea().Has(end)) return EditResult::OutsideMap;
    const CellArea draggedArea = CellArea::Between(start, end);
    switch (InfoOf({.Save = settings}).DragType) {
        case InteractionDragType::Area:
            return ConfirmInteractionPlacement(map, WithSize(settings, draggedArea.Size), draggedArea.Start);
        case InteractionDragType::Multiple:
            return FillWithObjects(map, settings, start, end);
        default:
            return ConfirmInteractionPlacement(map, settings, start);
    }
}

// --------------------------------------------------------------------------------------------- changing

// Adds the bot trigger on `from` to the one on `to`, where bots then react to both.
static void CombineBotTriggers(EditedMap& map, Vector2Int from, Vector2Int to) {
    const EditedMap::UndoStep undoStep(map);
    const PlacedObject dropped = *map.Find<PlacedObject>(from);
    PlacedObject combined = *map.Find<PlacedObject>(to);
    combined.CombinedBotTriggers.push_back(std::get<UserBotTriggerSave>(dropped.Save));
    std::ranges::copy(dropped.CombinedBotTriggers, std::back_inserter(combined.CombinedBotTriggers));
    combined.SetGrid(to);
    map.Remove<PlacedObject>(from);
    map.Set<PlacedObject>(to, combined);
}

// Links or combines the object on `from` with the one on `to`. Returns false if objects of these types can't
// be linked or combined.
static bool ConnectWithTarget(EditedMap& map, Vector2Int from, Vector2Int to) {
    const InteractionType type = map.Find<PlacedObject>(from)->Type();
    const InteractionType targetType = map.Find<PlacedObject>(to)->Type();
    const bool isTargetFan = targetType == InteractionType::Windmill;
    if (type == InteractionType::TriggerArea && isTargetFan) {
        ConnectAreaToFan(map, from, to);
        return true;
    }
    if (to == from || targetType != type) return false;
    if (type == InteractionType::BotTrigger) {
        CombineBotTriggers(map, from, to);
        return true;
    }
    const bool canBeLinked = LinksMemberOf(type) != nullptr;
    if (!canBeLinked) return false;
    SetConnection(map, from, to);
    return true;
}

EditResult ReplaceTargetGrid(
    EditedMap& map, Vector2Int from, Vector2Int to, std::optional<Vector2Int> pointer) {
    const PlacedObject object = *map.Find<PlacedObject>(from);
    const std::optional<Vector2Int> target = FindObjectAt(map, pointer.value_or(to));
    if (target && ConnectWithTarget(map, from, *target)) return EditResult::Done;
    if (object.Type() == InteractionType::Rail) return MoveRail(map, from, to);
    to = SnapToRail(map, object, to);
    if (to == from) return EditResult::Done;
    PlacedObject moved = object;
    moved.SetGrid(to);
    const EditResult result = CheckPlace(map, GetAreaOf(moved), to, from);
    if (result != EditResult::Done) return result;
    const EditedMap::UndoStep undoStep(map);
    const std::vector<Vector2Int> savePointOrder = GetSavePoints(map);
    map.Remove<PlacedObject>(from);
    PlaceObject(map, moved, to);
    UpdateCellsInSetup(map, [&](Vector2Int cell) { return cell == from ? to : cell; });
    RestoreSavePointOrder(map, savePointOrder, {from}, to - from, /*isCopy=*/false);
    return EditResult::Done;
}

EditResult ApplyInteractionSettings(EditedMap& map, Vector2Int cell, const InteractionSave& settings) {
    PlacedObject object = *map.Find<PlacedObject>(cell);
    const CellArea previousArea = GetAreaOf(object);
    object.Save = settings;
    object.SetGrid(cell);
    const CellArea area = GetAreaOf(object);
    const bool coversNewCells = !previousArea.HasAll(area);
    if (coversNewCells) {
        const Vector2Int ignoredObject = cell;  // the object isn't in its own way
        const EditResult result = CheckPlace(map, area, cell, ignoredObject);
        if (result != EditResult::Done) return result;
    }
    const EditedMap::UndoStep undoStep(map);
    if (coversNewCells) {
        map.Remove<PlacedObject>(cell);  // so that MakeRoom doesn't erase the object and its links
        MakeRoom(map, object);
    }
    map.Set<PlacedObject>(cell, object);
    if (object.Type() == InteractionType::Rail) ApplyAdjacentRailMode(map, cell);
    return EditResult::Done;
}

EditResult RotateInteraction(EditedMap& map, Vector2Int cell) {
    const PlacedObject& object = *map.Find<PlacedObject>(cell);
    InteractionSave turned = object.Save;
    const InteractionAngleType type = InfoOf(object).AngleType;
    std::visit(
        [type]<class Save>(Save& save) {
            // Depending on the kind of object, one of these members contains its direction.
            if constexpr (requires { save.Angle; }) save.Angle = GetNextAngleByAngleType(type, save.Angle);
            if constexpr (requires { save.StartAngle; })
                save.StartAngle = GetNextAngleByAngleType(type, save.StartAngle);
            if constexpr (std::is_same_v<Save, UserConveyorBeltSave>) {
                using enum ConveyorBeltDirection;
                save.Direction = save.Direction == Left ? Right : Left;
            }
        },
        turned);
    return ApplyInteractionSettings(map, cell, turned);
}

void DuplicateCheckPoint(EditedMap& map, Vector2Int cell) {
    const Vector2Int newCell = cell + Vector2Int{1, 0};
    if (map.Find<PlacedObject>(newCell)) return;
    const EditedMap::UndoStep undoStep(map);
    const PlacedObject original = *map.Find<PlacedObject>(cell);
    const EditResult result = ConfirmInteractionPlacement(map, original.Save, newCell);
    if (result != EditResult::Done) return;
    // The new checkpoint is now the last one of the race, but it must directly follow the one on `cell`.
    MapSetup setup = map.Setup();
    std::erase(setup.CheckPoints, newCell);
    setup.CheckPoints.insert(std::ranges::find(setup.CheckPoints, cell) + 1, newCell);
    map.SetSetup(setup);
}

// Erases a rail together with the object that rides it. If this object is permanent (see IsPermanent), it
// stays, and only its ride ends.
static void EraseRail(EditedMap& map, Vector2Int cell) {
    const Vector2Int center = CenterOfRail(*map.Find<PlacedObject>(cell));
    const PlacedObject* rider = map.Find<PlacedObject>(center);
    if (rider && rider->RailRide) ClearInteractionInfoOnCell(map, center);
    map.Remove<PlacedObject>(cell);
    EndRideWithoutRail(map, center);
}

// Removes the object and the references to it.
void ClearInteractionInfoOnCell(EditedMap& map, Vector2Int cell, bool removeRail) {
    const PlacedObject* existing = map.Find<PlacedObject>(cell);
    if (!existing || IsPermanent(map, *existing)) return;
    const PlacedObject object = *existing;  // a copy, since it is removed from the map
    const bool isRail = object.Type() == InteractionType::Rail;
    if (isRail && !removeRail) return;
    const EditedMap::UndoStep undoStep(map);
    if (isRail) return EraseRail(map, cell);
    map.Remove<PlacedObject>(cell);
    RemoveFromSetup(map, cell);
    if (object.Type() == InteractionType::SavePoint) RenumberSavePoints(map);
    if (const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
        DisconnectFansIfAreaIsGone(map, area->TriggerID);
}

static bool CoversGround(const EditedMap& map, const CellArea& area) {
    return std::ranges::any_of(
        map.All<Terrain>(), [&area](const auto& entry) { return area.Has(entry.first); });
}

// Places the goal to the right of the start, as far away as possible within the maximum distance. Replaces
// ground only if there is no other place, because the goal would then be in a hole.
static void PlaceGoalBesideStart(EditedMap& map, Vector2Int start) {
    constexpr int minDistance = 4, maxDistance = 20;
    for (const bool mayReplaceGround : {false, true})
        for (int distance = maxDistance; distance >= minDistance; --distance) {
            PlacedObject goal{.Save = UserGoalAreaSave{}};
            goal.SetGrid(start + Vector2Int{distance, 0});
            if (!mayReplaceGround && CoversGround(map, GetAreaOf(goal))) continue;
            const EditResult result = ConfirmInteractionPlacement(map, goal.Save, goal.Grid());
            if (result == EditResult::Done) return;
        }
}

// Removes the checkpoints, the goals and all starts except the first.
static void RemoveRoute(EditedMap& map) {
    MapSetup setup = map.Setup();
    std::vector<Vector2Int> removed;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const InteractionType type = object.Type();
        const bool isFurtherStart = type == InteractionType::SpawnPoint && cell != setup.SpawnPoint;
        if (type == InteractionType::CheckPoint || type == InteractionType::GoalArea || isFurtherStart)
            removed.push_back(cell);
    }
    for (const Vector2Int cell : removed) map.Remove<PlacedObject>(cell);
    setup.CheckPoints.clear();
    map.SetSetup(setup);
}

void SetGameMode(EditedMap& map, ModeType mode) {
    const EditedMap::UndoStep undoStep(map);
    RemoveRoute(map);
    MapSetup setup = map.Setup();
    setup.ModeType = mode;
    setup.CameraMode = mode == ModeType::Main ? CameraMode::Share : CameraMode::Personal;
    map.SetSetup(setup);
    if (!setup.SpawnPoint) return;
    PlacedObject start = *map.Find<PlacedObject>(*setup.SpawnPoint);
    std::get<UserSpawnPointSave>(start.Save).SubPoints = GetRunnerOffsets(mode);
    map.Set<PlacedObject>(*setup.SpawnPoint, start);
    if (mode == ModeType::TimeAttack) PlaceGoalBesideStart(map, *setup.SpawnPoint);
}

// --------------------------------------------------------------------------------------------- links

LinksMember LinksMemberOf(InteractionType type) {
    switch (type) {
        case InteractionType::PathBlocker:
            return &MapSetup::PathBlockers;
        case InteractionType::TeleportArea:
            return &MapSetup::TeleportAreas;
        case InteractionType::Waygate:
            return &MapSetup::Waygates;
        default:
            return nullptr;
    }
}

void SetConnection(EditedMap& map, Vector2Int start, Vector2Int end) {
    const EditedMap::UndoStep undoStep(map);
    const InteractionType type = map.Find<PlacedObject>(start)->Type();
    MapSetup setup = map.Setup();
    const LinksMember linksOfType = LinksMemberOf(type);
    std::vector<MapSetup::Link>& links = setup.*linksOfType;
    const MapSetup::Link newLink{start, end};
    if (std::ranges::find(links, newLink) != links.end()) return;
    // A path blocker can have several links. Teleports and gates are linked in pairs, so a new link replaces
    // the previous ones. But the exit of a pair can't become an entrance.
    if (type != InteractionType::PathBlocker) {
        const bool isStartAnExit = std::ranges::find(links, start, &MapSetup::Link::End) != links.end();
        if (isStartAnExit) return;
        std::erase_if(links, [&](const MapSetup::Link& link) { return link.Has(start) || link.Has(end); });
    }
    links.push_back(newLink);
    map.SetSetup(setup);
}

}  // namespace Orvanta
