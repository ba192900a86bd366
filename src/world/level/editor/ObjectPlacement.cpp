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

// ------------------------------------------------------------------------------------------- orders and links

void Forget(EditedMap& map, Vector2Int cell) {
    MapSetup setup = map.Setup();
    std::erase(setup.CheckPoints, cell);
    if (setup.SpawnPoint == cell) setup.SpawnPoint.reset();
    for (const MapLinks links : AllLinks)
        std::erase_if(
            setup.*links, [cell](const auto& link) { return link.first == cell || link.second == cell; });
    map.SetSetup(setup);
}

void Register(EditedMap& map, const PlacedObject& object) {
    MapSetup setup = map.Setup();
    if (object.Type() == InteractionType::CheckPoint) setup.CheckPoints.push_back(object.Grid());
    if (object.Type() == InteractionType::SpawnPoint && !setup.SpawnPoint) setup.SpawnPoint = object.Grid();
    map.SetSetup(setup);
}

// ------------------------------------------------------------------------------------------- what there can be

EditResult CheckCount(const EditedMap& map, InteractionType type, int more) {
    const auto& config = *DataManager::GameConfig;
    if (type == InteractionType::ColorBlock)
        return GetTotalBlockCount(map) + more > config.LevelEditorBlockLimit ? EditResult::TooManyBlocks
                                                                             : EditResult::Done;
    if (type == InteractionType::Npc && GetNpcCount(map) + more > config.LevelEditorNpcLimit)
        return EditResult::TooManyNpcs;
    return GetInteractionCount(map) + more > config.LevelEditorInteractionLimit
               ? EditResult::TooManyInteractions
               : EditResult::Done;
}

// Returns the cell of the existing object if a map can have only one of this type.
std::optional<Vector2Int> FindOnlyOne(const EditedMap& map, InteractionType type) {
    const bool isOnly = type == InteractionType::GoalArea ||
                        (type == InteractionType::SpawnPoint && map.Setup().ModeType == ModeType::TimeAttack);
    if (!isOnly) return {};
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Type() == type) return cell;
    return {};
}

// Returns the places of the four runners, as offsets from the start.
decltype(UserSpawnPointSave::SubPoints) GetSubPoints(ModeType mode) {
    if (mode == ModeType::TimeAttack) return {Grid(), Grid(), Grid(), Grid()};
    return {Grid{3, 0}, Grid{1, 0}, Grid{-1, 0}, Grid{-3, 0}};
}

EditResult PutNew(EditedMap& map, const InteractionSave& settings, Vector2Int cell) {
    PlacedObject object{settings, {}, {}};
    object.SetGrid(cell);
    if (auto* point = std::get_if<UserSavePointSave>(&object.Save))
        // Higher than any other index. NumberSavePoints reduces it.
        point->Index = int(map.All<PlacedObject>().size());
    if (auto* area = std::get_if<UserTriggerAreaSave>(&object.Save))
        area->TriggerID = GetFreeTriggerNumber(map);
    if (auto* start = std::get_if<UserSpawnPointSave>(&object.Save))
        start->SubPoints = GetSubPoints(map.Setup().ModeType);
    const EditResult result = CheckPlace(map, GetAreaOf(object), cell);
    if (result != EditResult::Done) return result;
    PutObject(map, object, cell);
    Register(map, object);
    if (object.Type() == InteractionType::SavePoint) NumberSavePoints(map, GetSavePoints(map));
    return EditResult::Done;
}

}  // namespace

bool IsPermanent(const EditedMap& map, const PlacedObject& object) {
    return map.Setup().SpawnPoint == object.Grid() ||
           (object.Type() == InteractionType::GoalArea && map.Setup().ModeType == ModeType::TimeAttack);
}

std::vector<Vector2Int> GetSavePoints(const EditedMap& map) {
    std::vector<std::pair<int, Vector2Int>> order;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const auto* point = std::get_if<UserSavePointSave>(&object.Save))
            order.emplace_back(point->Index, cell);
    std::ranges::stable_sort(order, {}, &std::pair<int, Vector2Int>::first);
    std::vector<Vector2Int> points;
    for (const auto& [index, cell] : order) points.push_back(cell);
    return points;
}

void NumberSavePoints(EditedMap& map, const std::vector<Vector2Int>& order) {
    for (size_t i = 0; i < order.size(); ++i) {
        PlacedObject point = *map.Find<PlacedObject>(order[i]);
        std::get<UserSavePointSave>(point.Save).Index = int(i);
        map.Set<PlacedObject>(order[i], point);
    }
}

// --------------------------------------------------------------------------------------------- finding

std::vector<Vector2Int> GetInteractionsOnArea(const EditedMap& map, const CellArea& area) {
    std::vector<Vector2Int> found;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (GetAreaOf(object).Overlaps(area)) found.push_back(cell);
    return found;
}

// True if the object is visible on the cell without covering it: a goal is taller than its area, and runners
// are displayed beside the cell of the start.
static bool IsSeenOn(const PlacedObject& object, Vector2Int cell) {
    const Vector2Int away = cell - object.Grid();
    if (const auto* start = std::get_if<UserSpawnPointSave>(&object.Save))
        return std::ranges::any_of(
            start->SubPoints, [away](const auto& place) { return place && Vector2Int(*place) == away; });
    return away.x == 0 && away.y > 0 && away.y < InfoOf(object).SeenHeight;
}

std::optional<Vector2Int> GetInteractionOnGrid(const EditedMap& map, Vector2Int cell) {
    std::optional<Vector2Int> found;
    for (const Vector2Int origin : GetInteractionsOnArea(map, {cell}))
        if (!found || map.Find<PlacedObject>(*found)->Type() == InteractionType::Rail) found = origin;
    if (found || map.Find<Terrain>(cell)) return found;
    for (const auto& [origin, object] : map.All<PlacedObject>())
        if (IsSeenOn(object, cell)) return origin;
    return {};
}

// --------------------------------------------------------------------------------------------- placing

EditResult ConfirmInteractionPlacement(EditedMap& map, const InteractionSave& settings, Vector2Int cell) {
    const PlacedObject object{settings, {}, {}};
    if (const auto there = FindOnlyOne(map, object.Type())) return ReplaceTargetGrid(map, *there, cell);
    cell = SeatOnRail(map, object, cell);
    const MapLinks links = LinksOf(object.Type());
    const bool isPair = links && object.Type() != InteractionType::PathBlocker;
    EditResult result = CheckCount(map, object.Type(), isPair ? 2 : 1);
    if (result != EditResult::Done) return result;

    const Vector2Int exit = cell + Vector2Int{InfoOf(object).Width + 1, 0};
    PlacedObject second = object;
    second.SetGrid(exit);
    if (isPair) result = CheckPlace(map, GetAreaOf(second), exit);
    if (result != EditResult::Done) return result;

    const EditedMap::Edit edit(map);
    result = PutNew(map, settings, cell);
    if (result != EditResult::Done || !isPair) return result;
    PutNew(map, settings, exit);
    SetConnection(map, cell, exit);
    return EditResult::Done;
}

EditResult CreateInteractionPlacements(
    EditedMap& map, const InteractionSave& settings, Vector2Int start, Vector2Int end) {
    const CellArea drag = CellArea::Between(start, end);
    if (!GetMapArea().Has(start) || !GetMapArea().Has(end)) return EditResult::OutsideMap;
    const PlacedObject object{settings, {}, {}};
    const InteractionInfoData& kind = InfoOf(object);
    if (kind.DragType == InteractionDragType::Area) {
        InteractionSave sized = settings;
        if (auto* area = std::get_if<UserTriggerAreaSave>(&sized))
            area->Width = drag.Size.x, area->Height = drag.Size.y;
        if (auto* area = std::get_if<UserTutorialTriggerSave>(&sized))
            area->TriggerWidth = drag.Size.x, area->TriggerHeight = drag.Size.y;
        return ConfirmInteractionPlacement(map, sized, drag.Start);
    }
    if (kind.DragType != InteractionDragType::Multiple)
        return ConfirmInteractionPlacement(map, settings, start);

    // Place as many objects as fit into the dragged area, starting where the drag began.
    const Vector2Int count{std::max(1, drag.Size.x / kind.Width), std::max(1, drag.Size.y / kind.Height)};
    const Vector2Int size{count.x * kind.Width, count.y * kind.Height};
    const CellArea all{{end.x < start.x ? start.x - size.x + kind.Width : start.x,
                           end.y < start.y ? start.y - size.y + kind.Height : start.y},
        size};
    EditResult result = CheckCount(map, object.Type(), count.x * count.y);
    if (result == EditResult::Done) result = CheckPlace(map, all, all.Start);
    if (result != EditResult::Done) return result;
    const EditedMap::Edit edit(map);
    CellArea{{}, count}.ForEach([&](Vector2Int place) {
        PutNew(map, settings, all.Start + Vector2Int{place.x * kind.Width, place.y * kind.Height});
    });
    return EditResult::Done;
}

// --------------------------------------------------------------------------------------------- changing

// Combines two bot triggers on one cell, where bots then react to both.
static void JoinBotTriggers(EditedMap& map, Vector2Int from, Vector2Int to) {
    const EditedMap::Edit edit(map);
    const PlacedObject joining = *map.Find<PlacedObject>(from);
    PlacedObject both = *map.Find<PlacedObject>(to);
    both.MoreTriggers.push_back(std::get<UserBotTriggerSave>(joining.Save));
    std::ranges::copy(joining.MoreTriggers, std::back_inserter(both.MoreTriggers));
    both.SetGrid(to);
    map.Set<PlacedObject>(from, {});
    map.Set<PlacedObject>(to, both);
}

EditResult ReplaceTargetGrid(
    EditedMap& map, Vector2Int from, Vector2Int to, std::optional<Vector2Int> pointer) {
    const PlacedObject object = *map.Find<PlacedObject>(from);
    const std::optional<Vector2Int> target = GetInteractionOnGrid(map, pointer.value_or(to));
    if (target && *target != from && object.Type() == InteractionType::BotTrigger &&
        map.Find<PlacedObject>(*target)->Type() == InteractionType::BotTrigger) {
        JoinBotTriggers(map, from, *target);
        return EditResult::Done;
    }
    if (target && *target != from && LinksOf(object.Type()) &&
        map.Find<PlacedObject>(*target)->Type() == object.Type()) {
        SetConnection(map, from, *target);
        return EditResult::Done;
    }
    if (target && object.Type() == InteractionType::TriggerArea &&
        map.Find<PlacedObject>(*target)->Type() == InteractionType::Windmill) {
        SetTrigger(map, from, *target);
        return EditResult::Done;
    }
    if (object.Type() == InteractionType::Rail) return MoveRail(map, from, to);
    to = SeatOnRail(map, object, to);
    if (to == from) return EditResult::Done;
    PlacedObject moved = object;
    moved.SetGrid(to);
    const EditResult result = CheckPlace(map, GetAreaOf(moved), to, from);
    if (result != EditResult::Done) return result;
    const EditedMap::Edit edit(map);
    map.Set<PlacedObject>(from, {});
    PutObject(map, moved, to);
    RenameObjects(map, [&](Vector2Int cell) { return cell == from ? to : cell; });
    return EditResult::Done;
}

EditResult ApplyInteractionSettings(EditedMap& map, Vector2Int cell, const InteractionSave& settings) {
    PlacedObject object = *map.Find<PlacedObject>(cell);
    const CellArea before = GetAreaOf(object);
    object.Save = settings;
    object.SetGrid(cell);
    const CellArea area = GetAreaOf(object);
    const bool grows = !before.HasAll(area);
    const EditResult result = grows ? CheckPlace(map, area, cell, cell) : EditResult::Done;
    if (result != EditResult::Done) return result;
    const EditedMap::Edit edit(map);
    if (grows) {
        map.Set<PlacedObject>(cell, {});  // so that MakeRoom doesn't erase it and its links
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
            if constexpr (requires { save.Angle; }) save.Angle = GetNextAngleByAngleType(type, save.Angle);
            if constexpr (requires { save.StartAngle; })
                save.StartAngle = GetNextAngleByAngleType(type, save.StartAngle);
            if constexpr (std::is_same_v<Save, UserConveyorBeltSave>)
                save.Direction = save.Direction == ConveyorBeltDirection::Left ? ConveyorBeltDirection::Right
                                                                               : ConveyorBeltDirection::Left;
        },
        turned);
    return ApplyInteractionSettings(map, cell, turned);
}

void DuplicateCheckPoint(EditedMap& map, Vector2Int cell) {
    const Vector2Int beside = cell + Vector2Int{1, 0};
    if (map.Find<PlacedObject>(beside)) return;
    const EditedMap::Edit edit(map);
    if (ConfirmInteractionPlacement(map, map.Find<PlacedObject>(cell)->Save, beside) != EditResult::Done)
        return;
    MapSetup setup = map.Setup();
    std::erase(setup.CheckPoints, beside);
    setup.CheckPoints.insert(std::ranges::find(setup.CheckPoints, cell) + 1, beside);
    map.SetSetup(setup);
}

void ClearInteractionInfoOnCell(EditedMap& map, Vector2Int cell, bool removeRail) {
    const PlacedObject* known = map.Find<PlacedObject>(cell);
    if (!known || IsPermanent(map, *known)) return;
    const PlacedObject object = *known;
    const EditedMap::Edit edit(map);
    if (object.Type() == InteractionType::Rail) {
        if (!removeRail) return;
        const Vector2Int center = CenterOfRail(object);
        const PlacedObject* rider = map.Find<PlacedObject>(center);
        if (rider && rider->Rides) ClearInteractionInfoOnCell(map, center);
        map.Set<PlacedObject>(cell, {});
        return EndRide(map, center);  // a start or goal can't be erased and stays without the rail
    }
    map.Set<PlacedObject>(cell, {});
    Forget(map, cell);
    if (object.Type() == InteractionType::SavePoint) NumberSavePoints(map, GetSavePoints(map));
    if (const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save)) FreeFansOf(map, area->TriggerID);
}

void SetGameMode(EditedMap& map, ModeType mode) {
    const EditedMap::Edit edit(map);
    MapSetup setup = map.Setup();
    setup.ModeType = mode;
    setup.CameraMode = mode == ModeType::Main ? CameraMode::Share : CameraMode::Personal;
    std::vector<Vector2Int> leftover;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const InteractionType type = object.Type();
        if (type == InteractionType::CheckPoint || type == InteractionType::GoalArea ||
            (type == InteractionType::SpawnPoint && cell != setup.SpawnPoint))
            leftover.push_back(cell);
    }
    setup.CheckPoints.clear();
    map.SetSetup(setup);
    for (const Vector2Int cell : leftover) map.Set<PlacedObject>(cell, {});
    if (setup.SpawnPoint) {
        PlacedObject start = *map.Find<PlacedObject>(*setup.SpawnPoint);
        std::get<UserSpawnPointSave>(start.Save).SubPoints = GetSubPoints(mode);
        map.Set<PlacedObject>(*setup.SpawnPoint, start);
    }
    if (mode != ModeType::TimeAttack || !setup.SpawnPoint) return;
    // Place the goal up to 20 cells to the right of the start, as far away as possible.
    for (int away = 20; away > 3; --away)
        if (ConfirmInteractionPlacement(map, UserGoalAreaSave{}, *setup.SpawnPoint + Vector2Int{away, 0}) ==
            EditResult::Done)
            return;
}

// --------------------------------------------------------------------------------------------- links

MapLinks LinksOf(InteractionType type) {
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
    const EditedMap::Edit edit(map);
    const InteractionType type = map.Find<PlacedObject>(start)->Type();
    MapSetup setup = map.Setup();
    std::vector<MapSetup::Link>& links = setup.*LinksOf(type);
    if (std::ranges::find(links, MapSetup::Link(start, end)) != links.end()) return;
    if (type != InteractionType::PathBlocker) {  // teleports and gates have only one partner
        const auto isExit = [start](const auto& link) { return link.second == start; };
        if (std::ranges::any_of(links, isExit)) return;
        std::erase_if(links,
            [&](const auto& link) { return link.first == start || link.first == end || link.second == end; });
    }
    links.emplace_back(start, end);
    map.SetSetup(setup);
}

}  // namespace Orvanta
