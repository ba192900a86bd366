#include "level/editor/Rails.h"

#include <algorithm>
#include <cstdlib>

#include "data/constants/GameConfigData.h"
#include "level/editor/GroupPlacement.h"

namespace Orvanta {

namespace {

struct Rail {
    Vector2Int Start, End;
};

Rail RailOf(const PlacedObject& object) {
    const auto& save = std::get<UserInteractionRailSave>(object.Save);
    return {save.Grid, save.TargetGrid};
}

std::vector<Rail> GetAllRails(const EditedMap& map) {
    std::vector<Rail> rails;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Type() == InteractionType::Rail) rails.push_back(RailOf(object));
    return rails;
}

int64_t Side(const Rail& rail, Vector2Int point) {
    const Vector2Int way = rail.End - rail.Start, to = point - rail.Start;
    const int64_t side = int64_t(way.x) * to.y - int64_t(way.y) * to.x;
    return side > 0 ? 1 : side < 0 ? -1 : 0;
}

// True if the rails cross or touch each other, but aren't on the same straight line.
bool Cross(const Rail& a, const Rail& b) {
    const int64_t startOfB = Side(a, b.Start), endOfB = Side(a, b.End);
    if (startOfB == 0 && endOfB == 0) return false;
    return startOfB * endOfB <= 0 && Side(b, a.Start) * Side(b, a.End) <= 0;
}

void SetRailMode(EditedMap& map, Vector2Int cell, InteractionRailMode mode) {
    PlacedObject rail = *map.Find<PlacedObject>(cell);
    std::get<UserInteractionRailSave>(rail.Save).Mode = mode;
    map.Set<PlacedObject>(cell, rail);
}

void ChangeRide(EditedMap& map, Vector2Int cell, void (*change)(PlacedObject::Ride&)) {
    PlacedObject rider = *map.Find<PlacedObject>(cell);
    if (!rider.Rides) return;
    const EditedMap::Edit edit(map);
    change(*rider.Rides);
    map.Set<PlacedObject>(cell, rider);
}

}  // namespace

Vector2Int CenterOfRail(const PlacedObject& rail) {
    const auto [start, end] = RailOf(rail);
    return {(start.x + end.x) / 2, (start.y + end.y) / 2};
}

CellArea GetWholeAreaOf(const PlacedObject& object) {
    if (object.Type() != InteractionType::Rail) return GetAreaOf(object);
    const auto [start, end] = RailOf(object);
    return CellArea::Between(start, end);
}

std::optional<Vector2Int> FindRailByCenter(const EditedMap& map, Vector2Int center) {
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Type() == InteractionType::Rail && CenterOfRail(object) == center) return cell;
    return {};
}

bool CanRide(InteractionType type) {
    return type != InteractionType::PathBlocker && type != InteractionType::Npc &&
           type != InteractionType::Rail;
}

Vector2Int SeatOnRail(const EditedMap& map, const PlacedObject& object, Vector2Int cell) {
    const bool isLong = std::visit(
        []<class Save>(const Save&) {
            return requires(Save save) {
                save.Length;
            };
        },
        object.Save);
    if (!isLong || FindRailByCenter(map, cell)) return cell;
    const int half = (GetAreaOf(object).Size.x - 1) / 2;
    for (const auto& [at, other] : map.All<PlacedObject>()) {
        if (other.Type() != InteractionType::Rail) continue;
        const auto [from, to] = RailOf(other);
        const CellArea area = CellArea::Between(from, to);
        const int left = area.Start.x, right = left + area.Size.x - 1;
        const bool isUnder = area.Size.y == 1 ? left <= cell.x && cell.x <= right
                                              : cell.x - half <= left && right <= cell.x + half;
        if (isUnder && area.Has({left, cell.y})) return CenterOfRail(other);
    }
    return cell;
}

// A rail leads two cells in one of eight directions, so that an object can stand on its middle.
bool IsRailPlacementOnGridAvailable(const EditedMap& map, Vector2Int start, Vector2Int end) {
    const Vector2Int way = end - start;
    const auto isStep = [](int cells) { return cells == 0 || std::abs(cells) == 2; };
    if (start == end || !isStep(way.x) || !isStep(way.y) || map.Find<PlacedObject>(start)) return false;
    bool isEndTaken = false;
    for (const Rail& rail : GetAllRails(map)) {
        isEndTaken |= rail.End == end;
        // The rail may continue another one, or lead to the beginning of one.
        if (rail.End != start && rail.Start != end && Cross({start, end}, rail)) return false;
    }
    const PlacedObject* there = map.Find<PlacedObject>(end);
    return !there || (there->Type() == InteractionType::Rail && !isEndTaken);
}

EditResult CreateRail(EditedMap& map, Vector2Int start, Vector2Int end) {
    if (!GetMapArea().Has(start) || !GetMapArea().Has(end)) return EditResult::OutsideMap;
    if (!IsRailPlacementOnGridAvailable(map, start, end)) return EditResult::Taken;
    if (GetInteractionCount(map) >= DataManager::GameConfig->LevelEditorInteractionLimit)
        return EditResult::TooManyInteractions;
    UserInteractionRailSave rail;
    rail.Grid = {start.x, start.y};
    rail.TargetGrid = {end.x, end.y};
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const auto* before = std::get_if<UserInteractionRailSave>(&object.Save))
            if (Vector2Int(before->TargetGrid) == start) rail.Mode = before->Mode;
    const EditedMap::Edit edit(map);
    map.Set<PlacedObject>(start, PlacedObject{rail, {}, {}});
    return EditResult::Done;
}

EditResult CreateRails(EditedMap& map, const std::vector<Vector2Int>& way) {
    const EditedMap::Edit edit(map);
    if (way.size() == 1) return CreateRail(map, way.front(), way.front() + Vector2Int{2, 0});
    for (size_t i = 1; i < way.size(); ++i)
        if (const EditResult result = CreateRail(map, way[i - 1], way[i]); result != EditResult::Done)
            return result;
    return EditResult::Done;
}

// Returns the offset to the end of the next rail, in the direction of `toHand`. Returns nothing while that is
// too near to tell the direction.
static std::optional<Vector2Int> NextRail(Vector2Int toHand) {
    const int right = std::abs(toHand.x), up = std::abs(toHand.y);
    if (std::max(right, up) < 2 || (std::max(right, up) == 2 && std::min(right, up) == 1)) return {};
    const auto step = [](int way) { return way > 1 ? 2 : way < -1 ? -2 : 0; };
    return Vector2Int{step(toHand.x), step(toHand.y)};
}

EditResult FollowHand(EditedMap& map, std::vector<Vector2Int>& way, Vector2Int hand) {
    while (const std::optional<Vector2Int> rail = NextRail(hand - way.back())) {
        const Vector2Int next = way.back() + *rail;
        if (way.size() > 1 && next == way[way.size() - 2]) {
            way.pop_back();
            continue;
        }
        way.push_back(next);
        const EditedMap::Trial trial(map);
        const EditResult result = CreateRails(map, way);
        if (result == EditResult::Done) continue;
        way.pop_back();
        return result;
    }
    return EditResult::Done;
}

void EndRide(EditedMap& map, Vector2Int cell) {
    const PlacedObject* rider = map.Find<PlacedObject>(cell);
    if (!rider || !rider->Rides || FindRailByCenter(map, cell)) return;
    PlacedObject standing = *rider;
    standing.Rides.reset();
    map.Set<PlacedObject>(cell, standing);
}

EditResult MoveRail(EditedMap& map, Vector2Int from, Vector2Int to) {
    const Vector2Int center = CenterOfRail(*map.Find<PlacedObject>(from));
    const PlacedObject* rider = map.Find<PlacedObject>(center);
    PlacedGroup both{.Objects = {from}};
    if (rider && rider->Rides) both.Objects.insert(center);
    if (map.Find<PlacedObject>(to) && !both.Objects.contains(to)) return EditResult::Taken;
    return MoveGroup(map, both, to - from, false);
}

void ApplyAdjacentRailMode(EditedMap& map, Vector2Int cell) {
    const EditedMap::Edit edit(map);
    const InteractionRailMode mode =
        std::get<UserInteractionRailSave>(map.Find<PlacedObject>(cell)->Save).Mode;
    std::vector<Rail> rails = GetAllRails(map);
    std::vector<Vector2Int> reached{cell};
    for (size_t i = 0; i < reached.size(); ++i) {
        const Rail from = RailOf(*map.Find<PlacedObject>(reached[i]));
        SetRailMode(map, reached[i], mode);
        std::erase_if(rails, [&](const Rail& rail) {
            const bool joins = rail.Start == from.End || rail.End == from.Start;
            if (joins && rail.Start != cell) reached.push_back(rail.Start);
            return joins;
        });
    }
}

void ChangeRailObjectMode(EditedMap& map, Vector2Int cell) {
    ChangeRide(map, cell, [](PlacedObject::Ride& ride) {
        ride.Mode = ride.Mode == RailObjectMode::Normal ? RailObjectMode::Reversed : RailObjectMode::Normal;
    });
}

void ChangeRailStartOnTouch(EditedMap& map, Vector2Int cell) {
    ChangeRide(
        map, cell, [](PlacedObject::Ride& ride) { ride.IsRailStartOnTouch = !ride.IsRailStartOnTouch; });
}

}  // namespace Orvanta
