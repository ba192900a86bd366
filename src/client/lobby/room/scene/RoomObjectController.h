#pragma once

#include "lobby/room/scene/RoomSpot.h"
#include "lobby/room/scene/WalkSurface.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A room of some level: its floor and what stands on it.
class RoomObjectController final : public Component {
public:
    std::optional<Vector3> Nearest(Vector3 place) const;  // where one can stand
    std::vector<Vector3> Way(Vector3 from, Vector3 to) const;
    Vector3 AnyPlace() const;
    RoomSpot* AnyFreeSpot() const;
    float CameraBack() const { return _cameraBack; }

private:
    void OnCreated() override;
    Vector2 OnFloor(Vector3 place) const;
    Vector3 InWorld(Vector2 point) const { return Object().ToWorld({point.x, 0, point.y}); }

    Vector2 _floor;         // cells to the right, and away from the viewer
    float _cameraBack = 0;  // cells that the camera stands further away than for the smallest
    TEMPLATE_FIELDS(_floor, _cameraBack)

    WalkSurface _surface;
};

}  // namespace Orvanta
