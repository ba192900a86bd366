#include "level/editor/Rails.h"

#include <algorithm>
#include <cstdlib>

#include "data/constants/GameConfigData.h"
#include "level/editor/GroupPlacement.h"

namespace Orvanta {

namespace {

struct Rail {
    Vector2Int Start, End;

    Vector2Int Center() const { return {(Start.x + End.x) / 2, (Start.y + End.y) / 2}; }
};

constexpr int RailLength = 2;  // in cells, horizontally, vertically or both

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

// Seen from the start of the rail, returns 1 for points to its left, -1 to its right, and 0 on its line.
int SideOf(const Rail& rail, Vector2Int point) {
    const Vector2Int direction = rail.End - rail.Start, toPoint = point - rail.Start;
    const int64_t crossProduct = int64_t(direction.x) * toPoint.y - int64_t(direction.y) * toPoint.x;
    if (crossProduct == 0) return 0;
    return crossProduct > 0 ? 1 : -1;
}

// True if the rails cross or touch each other, but aren't on the same straight line.
bool DoCross(const Rail& a, const Rail& b) {
    const int sideOfStart = SideOf(a, b.Start), sideOfEnd = SideOf(a, b.End);
    const bool isSameLine = sideOfStart == 0 && sideOfEnd == 0;
    if (isSameLine) return false;
    // The product of two sides is positive if both ends of a rail are on the same side of the other rail.
    const bool isBBesideA = sideOfStart * sideOfEnd > 0;
    const bool isABesideB = SideOf(b, a.Start) * SideOf(b, a.End) > 0;
    return !isBBesideA && !isABesideB;
}

// True if an object whose middle is on `cell` would lie on the rail or across it, and should therefore ride
// it. The object also covers `cellsOnEachSide` cells to the left and to the right of its middle.
bool SnapsTo(const Rail& rail, Vector2Int cell, int cellsOnEachSide) {
    const CellArea railArea = CellArea::Between(rail.Start, rail.End);
    const bool isHorizontal = railArea.Size.y == 1;
    if (isHorizontal) return railArea.Has(cell);  // the object's middle is on the rail
    // An object lies across a vertical or diagonal rail if it is in one of the rail's rows and covers all of
    // the rail's columns. For example, the object ooo lies across these rails:
    //
    //     .|.    ../
    //     ooo    ooo
    //     .|.    /..
    const int left = railArea.Start.x, right = railArea.Last().x;
    const bool isInRowOfRail = railArea.Has({left, cell.y});
    const bool coversColumnsOfRail = cell.x - cellsOnEachSide <= left && right <= cell.x + cellsOnEachSide;
    return isInRowOfRail && coversColumnsOfRail;
}

void SetRailSpeed(EditedMap& map, Vector2Int cell, InteractionRailMode speed) {
    PlacedObject rail = *map.Find<PlacedObject>(cell);
    std::get<UserInteractionRailSave>(rail.Save).Mode = speed;
    map.Set<PlacedObject>(cell, rail);
}

// Returns the track to which the rail on `cell` belongs, as the cells where its rails begin.
std::vector<Vector2Int> GetTrackOf(const EditedMap& map, Vector2Int cell) {
    const std::vector<Rail> allRails = GetAllRails(map);
    std::vector<Vector2Int> track{cell};
    const auto isInTrack = [&track](const Rail& rail) {
        return std::ranges::find(track, rail.Start) != track.end();
    };
    for (size_t i = 0; i < track.size(); ++i) {  // `track` grows during the loop
        const Rail current = RailOf(*map.Find<PlacedObject>(track[i]));
        for (const Rail& rail : allRails) {
            const bool isConnected = rail.Start == current.End || rail.End == current.Start;
            if (isConnected && !isInTrack(rail)) track.push_back(rail.Start);
        }
    }
    return track;
}

// Changes how the object on the cell rides its rail. Does nothing if it doesn't ride one.
void ModifyRide(EditedMap& map, Vector2Int cell, void (*change)(PlacedObject::Ride&)) {
    PlacedObject rider = *map.Find<PlacedObject>(cell);
    if (!rider.RailRide) return;
    const EditedMap::UndoStep undoStep(map);
    change(*rider.RailRide);
    map.Set<PlacedObject>(cell, rider);
}

}  // namespace

Vector2Int CenterOfRail(const PlacedObject& rail) {
    return RailOf(rail).Center();
}

CellArea GetAreaWithWholeRail(const PlacedObject& object) {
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

Vector2Int SnapToRail(const EditedMap& map, const PlacedObject& object, Vector2Int cell) {
    const bool hasLength = GetLength(object).has_value();
    if (!hasLength || FindRailByCenter(map, cell)) return cell;
    const int cellsOnEachSide = (GetAreaOf(object).Size.x - 1) / 2;
    for (const Rail& rail : GetAllRails(map))
        if (SnapsTo(rail, cell, cellsOnEachSide)) return rail.Center();
    return cell;
}

// True if a rail can be placed between the two cells. The end of a rail must be two cells away from its
// start, in one of eight directions. The cell in the middle is for the object that rides the rail.
bool IsRailPlacementOnGridAvailable(const EditedMap& map, Vector2Int start, Vector2Int end) {
    const Vector2Int offset = end - start;
    const auto isValidStep = [](int cells) { return cells == 0 || std::abs(cells) == RailLength; };
    const bool hasValidLength = start != end && isValidStep(offset.x) && isValidStep(offset.y);
    if (!hasValidLength) return false;
    // The map stores a rail on the cell where it begins, and each cell has room for one object.
    const bool isStartTaken = map.Find<PlacedObject>(start);
    if (isStartTaken) return false;
    const std::vector<Rail> otherRails = GetAllRails(map);
    for (const Rail& other : otherRails) {
        const bool isConnected = other.End == start || other.Start == end;
        if (!isConnected && DoCross({start, end}, other)) return false;
    }
    const PlacedObject* objectAtEnd = map.Find<PlacedObject>(end);
    if (!objectAtEnd) return true;
    // The new rail can lead to the beginning of another one, unless a rail already leads there.
    const bool leadsToRail = objectAtEnd->Type() == InteractionType::Rail;
    const bool doesOtherLeadThere = std::ranges::find(otherRails, end, &Rail::End) != otherRails.end();
    return leadsToRail && !doesOtherLeadThere;
}

EditResult CreateRail(EditedMap& map, Vector2Int start, Vector2Int end) {
    if (!GetMapArea().Has(start) || !GetMapArea().Has(end)) return EditResult::OutsideMap;
    if (!IsRailPlacementOnGridAvailable(map, start, end)) return EditResult::Taken;
    if (GetInteractionCount(map) >= DataManager::GameConfig->LevelEditorInteractionLimit)
        return EditResult::TooManyInteractions;
    UserInteractionRailSave rail;
    rail.Grid = {start.x, start.y};
    rail.TargetGrid = {end.x, end.y};
    // A rail that continues another one gets the same speed, which is its `Mode`.
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* other = std::get_if<UserInteractionRailSave>(&object.Save);
        const bool isContinued = other && Vector2Int(other->TargetGrid) == start;
        if (isContinued) rail.Mode = other->Mode;
    }
    const EditedMap::UndoStep undoStep(map);
    map.Set<PlacedObject>(start, PlacedObject{.Save = rail});
    return EditResult::Done;
}

EditResult CreateRails(EditedMap& map, const std::vector<Vector2Int>& track) {
    const EditedMap::UndoStep undoStep(map);
    if (track.size() == 1) return CreateRail(map, track.front(), track.front() + Vector2Int{RailLength, 0});
    for (size_t i = 1; i < track.size(); ++i) {
        const EditResult result = CreateRail(map, track[i - 1], track[i]);
        if (result != EditResult::Done) return result;
    }
    return EditResult::Done;
}

// Chooses the next rail of a track that the player is drawing. Both `toPointer` and the returned end of this
// rail are offsets from the end of the track. Returns nothing while the pointer is too near to tell the
// direction of the rail.
static std::optional<Vector2Int> NextRailTowards(Vector2Int toPointer) {
    const int width = std::abs(toPointer.x), height = std::abs(toPointer.y);
    const int longer = std::max(width, height), shorter = std::min(width, height);
    if (longer < RailLength) return {};
    // Rails are two cells long. So at (2, 1), the pointer can be on its way to the end of a straight rail,
    // (2, 0), or to that of a diagonal rail, (2, 2).
    const bool isDirectionUnclear = longer == RailLength && shorter == RailLength / 2;
    if (isDirectionUnclear) return {};
    const auto toStep = [](int cells) {
        if (std::abs(cells) < RailLength) return 0;
        return cells > 0 ? RailLength : -RailLength;
    };
    return Vector2Int{toStep(toPointer.x), toStep(toPointer.y)};
}

// Checks whether the rails of a track can be placed, without changing the map.
static EditResult CheckTrack(EditedMap& map, const std::vector<Vector2Int>& track) {
    const EditedMap::TemporaryEdit edit(map);
    return CreateRails(map, track);
}

EditResult ExtendTrack(EditedMap& map, std::vector<Vector2Int>& track, Vector2Int pointer) {
    // Each step brings the end of the track nearer to the pointer, so the loop ends.
    while (const std::optional<Vector2Int> offset = NextRailTowards(pointer - track.back())) {
        const Vector2Int next = track.back() + *offset;
        const bool leadsBack = track.size() > 1 && next == track[track.size() - 2];
        if (leadsBack) {
            track.pop_back();
        } else {
            std::vector<Vector2Int> longerTrack = track;
            longerTrack.push_back(next);
            const EditResult result = CheckTrack(map, longerTrack);
            if (result != EditResult::Done) return result;
            track = std::move(longerTrack);
        }
    }
    return EditResult::Done;
}

void EndRideWithoutRail(EditedMap& map, Vector2Int cell) {
    const PlacedObject* rider = map.Find<PlacedObject>(cell);
    if (!rider || !rider->RailRide || FindRailByCenter(map, cell)) return;
    PlacedObject standing = *rider;
    standing.RailRide.reset();
    map.Set<PlacedObject>(cell, standing);
}

EditResult MoveRail(EditedMap& map, Vector2Int from, Vector2Int to) {
    const Vector2Int center = CenterOfRail(*map.Find<PlacedObject>(from));
    const PlacedObject* rider = map.Find<PlacedObject>(center);
    PlacedGroup railWithRider{.Objects = {from}};
    if (rider && rider->RailRide) railWithRider.Objects.insert(center);
    if (map.Find<PlacedObject>(to) && !railWithRider.Objects.contains(to)) return EditResult::Taken;
    return MoveGroup(map, railWithRider, to - from);
}

void ApplyAdjacentRailMode(EditedMap& map, Vector2Int cell) {
    const EditedMap::UndoStep undoStep(map);
    const InteractionRailMode speed =
        std::get<UserInteractionRailSave>(map.Find<PlacedObject>(cell)->Save).Mode;
    for (const Vector2Int railCell : GetTrackOf(map, cell)) SetRailSpeed(map, railCell, speed);
}

void ChangeRailObjectMode(EditedMap& map, Vector2Int cell) {
    ModifyRide(map, cell, [](PlacedObject::Ride& ride) {
        ride.Mode = ride.Mode == RailObjectMode::Normal ? RailObjectMode::Reversed : RailObjectMode::Normal;
    });
}

void ChangeRailStartOnTouch(EditedMap& map, Vector2Int cell) {
    ModifyRide(
        map, cell, [](PlacedObject::Ride& ride) { ride.IsRailStartOnTouch = !ride.IsRailStartOnTouch; });
}

}  // namespace Orvanta
