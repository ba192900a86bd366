/*
 * Finds points, paths and spots for the runners of one room. OnCreated builds the walk surface
 * from the floor size and the furniture; the queries convert world positions to floor coordinates
 * and convert the results back. The surface isn't rebuilt later, so furniture keeps blocking the
 * place it had at creation.
 */
#include "lobby/room/scene/RoomObjectController.h"

#include "core/Random.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomObjectController)

void RoomObjectController::OnCreated() {
    std::vector<WalkSurface::Area> furniture;
    // Inactive furniture blocks the floor too.
    for (const RoomFurniture* piece : Object().GetAll<RoomFurniture>(Inactive::Include))
        furniture.push_back({.Middle = ToFloor(piece->Object().Position()), .Size = piece->Size});
    _surface = WalkSurface(_floor, furniture);
}

Vector2 RoomObjectController::ToFloor(Vector3 position) const {
    // Drops the height: local (1, 0.8, 2) becomes (1, 2).
    const Vector3 local = Object().ToLocal(position);
    return {local.x, local.z};
}

std::optional<Vector3> RoomObjectController::NearestFreePoint(Vector3 position) const {
    const std::optional<Vector2> floorPoint = _surface.NearestFreePoint(ToFloor(position));
    if (!floorPoint) return std::nullopt;
    return ToWorld(*floorPoint);
}

std::vector<Vector3> RoomObjectController::FindPath(Vector3 from, Vector3 to) const {
    std::vector<Vector3> path;
    for (const Vector2 corner : _surface.FindPath(ToFloor(from), ToFloor(to)))
        path.push_back(ToWorld(corner));
    return path;
}

Vector3 RoomObjectController::RandomFreePoint() const {
    // The floor's origin is its middle, so a width of 8 gives x from -4 to 4.
    const Vector2 floorPoint{
        LocalRandom().Float(-0.5f, 0.5f) * _floor.x, LocalRandom().Float(-0.5f, 0.5f) * _floor.y};
    // Falls back to the middle if no tile is free.
    return ToWorld(_surface.NearestFreePoint(floorPoint).value_or(Vector2{}));
}

RoomSpot* RoomObjectController::RandomFreeSpot() const {
    std::vector<RoomSpot*> freeSpots = Object().GetAll<RoomSpot>();
    std::erase_if(freeSpots, [](const RoomSpot* spot) { return !spot->IsFree(); });
    return freeSpots.empty() ? nullptr : LocalRandom().Pick(freeSpots);
}

}  // namespace Orvanta
