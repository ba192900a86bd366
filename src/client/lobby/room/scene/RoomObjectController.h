#pragma once

#include "lobby/room/scene/RoomSpot.h"
#include "lobby/room/scene/WalkSurface.h"
#include "objects/GameObject.h"

namespace Orvanta {

// The 3D room of one level: its floor and furniture.
class RoomObjectController final : public Component {
public:
    // Returns the nearest point of the floor where a runner can stand. Null if there is none.
    std::optional<Vector3> Nearest(Vector3 place) const;
    std::vector<Vector3> FindPath(Vector3 from, Vector3 to) const;
    Vector3 RandomPlace() const;
    RoomSpot* RandomFreeSpot() const;
    float CameraBack() const { return _cameraBack; }

private:
    void OnCreated() override;
    Vector2 OnFloor(Vector3 place) const;
    Vector3 InWorld(Vector2 point) const { return Object().ToWorld({point.x, 0, point.y}); }

    Vector2 _floor;  // cells to the right, and away from the viewer
    // How many cells farther away the camera is than in the smallest room.
    float _cameraBack = 0;
    TEMPLATE_FIELDS(_floor, _cameraBack)

    WalkSurface _surface;
};

}  // namespace Orvanta
