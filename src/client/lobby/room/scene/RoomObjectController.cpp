#include "lobby/room/scene/RoomObjectController.h"

#include "core/Random.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomObjectController)

void RoomObjectController::OnCreated() {
    std::vector<WalkSurface::Area> furniture;
    for (const RoomFurniture* piece : Object().GetAll<RoomFurniture>(Inactive::Include))
        furniture.push_back({OnFloor(piece->Object().Position()), piece->Size});
    _surface = WalkSurface(_floor, furniture);
}

Vector2 RoomObjectController::OnFloor(Vector3 place) const {
    const Vector3 local = Object().ToLocal(place);
    return {local.x, local.z};
}

std::optional<Vector3> RoomObjectController::Nearest(Vector3 place) const {
    const std::optional<Vector2> point = _surface.Nearest(OnFloor(place));
    return point ? std::optional(InWorld(*point)) : std::nullopt;
}

std::vector<Vector3> RoomObjectController::FindPath(Vector3 from, Vector3 to) const {
    std::vector<Vector3> path;
    for (const Vector2 corner : _surface.FindPath(OnFloor(from), OnFloor(to)))
        path.push_back(InWorld(corner));
    return path;
}

Vector3 RoomObjectController::RandomPlace() const {
    const Vector2 point{
        ShowRandom().Float(-0.5f, 0.5f) * _floor.x, ShowRandom().Float(-0.5f, 0.5f) * _floor.y};
    return InWorld(_surface.Nearest(point).value_or(Vector2{}));
}

RoomSpot* RoomObjectController::RandomFreeSpot() const {
    std::vector<RoomSpot*> free = Object().GetAll<RoomSpot>();
    std::erase_if(free, [](const RoomSpot* spot) { return !spot->IsFree(); });
    return free.empty() ? nullptr : ShowRandom().Pick(free);
}

}  // namespace Orvanta
