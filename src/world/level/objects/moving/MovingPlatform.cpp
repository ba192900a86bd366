#include <algorithm>

#include "collision/Collider.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/LoopingPath.h"
#include "level/objects/moving/Riders.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A platform that moves along its own path, or along a rail if the map attaches it to one. It carries the
// agents that stand on it, unless it is tilted.
class MovingPlatform final : public ClockworkObject, public IFromInteractionSave<UserMovingPlatformSave> {
    void SetUserData(const UserMovingPlatformSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void BuildPath();
    void OnAttachedToRail(ClockworkObject&) override { SetEnabled(false); }
    void Reset() override { Solids().Teleport(Object(), _path.PositionAt(0)); }
    void Update(float time) override { MoveWithRiders(Object(), _solid.Get(), _path.PositionAt(time)); }
    Vector3 PositionAt(float time) const override { return _path.PositionAt(time); }

    UserMovingPlatformSave _save;
    LoopingPath _path;
    Ref<Collider> _solid;
};
REGISTER_COMPONENT(MovingPlatform)

void MovingPlatform::SetUserData(const UserMovingPlatformSave& save) {
    constexpr float maxSpeed = 50;
    _save = save;
    _save.Speed = std::min(save.Speed, maxSpeed);
    const int length = std::max(save.Length, 1);
    // Platforms of any length are centered on their cell.
    const float offsetToLeftmostCell = -float(length - 1) / 2;
    SetLength(length, offsetToLeftmostCell);
    Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
}

void MovingPlatform::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    const bool moves = _save.PathInfos.size() >= 2 && _save.Speed > 0;
    if (!moves) return;
    BuildPath();
    ClockworkObject::OnPlaced(level, cell);
    _solid = FindSolid(Object());
    Solids().Add(Object());
}

// The platform moves from its cell to the first point of its path. Then it follows the path again and again:
// back and forth in the mode Patrol, otherwise in a loop.
void MovingPlatform::BuildPath() {
    const Vector3 startPosition = Object().Position();
    _path.Start(startPosition);
    Vector3 lastStop = startPosition;
    const auto addStop = [&](Grid offset) {
        const Vector3 stop = startPosition + Vector3{float(offset.X), float(offset.Y)};
        _path.AddStop(stop, Distance(lastStop, stop) / _save.Speed);
        lastStop = stop;
    };
    const std::vector<Grid>& points = _save.PathInfos;
    addStop(points.front());
    _path.LoopFrom(_path.LastStopTime());  // the way to the first point isn't repeated
    std::for_each(points.begin() + 1, points.end(), addStop);
    const bool returnsTheSameWay = _save.Mode == MovingPlatformMode::Patrol;
    if (returnsTheSameWay)
        std::for_each(points.rbegin() + 1, points.rend(), addStop);
    else
        addStop(points.front());
}

}  // namespace Orvanta
