#pragma once

#include "lobby/room/scene/RoomSpot.h"
#include "lobby/room/scene/WalkSurface.h"
#include "objects/GameObject.h"

namespace Orvanta {

// The 3D room of one level: its floor and furniture.
class RoomObjectController final : public Component {
public:
    // Returns the nearest point of the floor where a runner can stand. Null if there is none.
    std::optional<Vector3> NearestFreePoint(Vector3 position) const;
    // Returns the corners of a path around the furniture. The last corner is `to`. Empty if there is no path.
    std::vector<Vector3> FindPath(Vector3 from, Vector3 to) const;
    Vector3 RandomFreePoint() const;
    RoomSpot* RandomFreeSpot() const;  // null if all furniture is in use
    // Returns how many cells farther away the camera is than in the smallest room.
    float ExtraCameraDistance() const { return _cameraBack; }

private:
    void OnCreated() override;
    Vector2 ToFloor(Vector3 position) const;
    Vector3 ToWorld(Vector2 floorPoint) const { return Object().ToWorld({floorPoint.x, 0, floorPoint.y}); }

    Vector2 _floor;  // the size in cells: to the right, and away from the viewer
    float _cameraBack = 0;
    TEMPLATE_FIELDS(_floor, _cameraBack)

    WalkSurface _surface;
};

}  // namespace Orvanta
