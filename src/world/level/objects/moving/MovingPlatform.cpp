#include <algorithm>

#include "collision/Collider.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/EndlessWay.h"
#include "level/objects/moving/Riders.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Moves along its own path, or along a rail if the map attaches it to one, and carries agents that stand on
// it. A tilted platform doesn't carry them.
class MovingPlatform final : public ClockworkObject, public IFromInteractionSave<UserMovingPlatformSave> {
    void SetUserData(const UserMovingPlatformSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void HangOnRail() override { SetEnabled(false); }
    void Rest() override { Solids().Teleport(Object(), _way.At(0)); }
    void Work(float time) override { MoveWithRiders(Object(), _solid.Get(), _way.At(time)); }
    Vector3 PlaceAt(float time) const override { return _way.At(time); }

    UserMovingPlatformSave _save;
    EndlessWay _way;
    Ref<Collider> _solid;
};
REGISTER_COMPONENT(MovingPlatform)

void MovingPlatform::SetUserData(const UserMovingPlatformSave& save) {
    constexpr float fastest = 50;  // in cells a second
    _save = save;
    _save.Speed = std::min(save.Speed, fastest);
    const int length = std::max(save.Length, 1);
    SetLength(length, float(length - 1) / 2);
    Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
}

// The platform moves from its cell to the first point of its path, and then follows the path forever.
void MovingPlatform::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    if (_save.PathInfos.size() < 2 || !(_save.Speed > 0)) return;
    const Vector3 home = Object().Position();
    Vector3 place = home;
    _way.Start(home);
    const auto go = [&](Grid node) {
        const Vector3 to = home + Vector3{float(node.X), float(node.Y)};
        _way.Go(to, Distance(place, to) / _save.Speed);
        place = to;
    };
    const std::vector<Grid>& path = _save.PathInfos;
    go(path.front());
    _way.ReturnTo(_way.Seconds());
    std::for_each(path.begin() + 1, path.end(), go);
    if (_save.Mode == MovingPlatformMode::Patrol) std::for_each(path.rbegin() + 1, path.rend(), go);
    go(path.front());

    ClockworkObject::OnPlaced(level, cell);
    _solid = SolidOf(Object());
    Solids().Add(Object());
}

}  // namespace Orvanta
