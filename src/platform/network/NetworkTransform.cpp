#include "network/NetworkTransform.h"

#include "core/Clock.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkTransform)

namespace {
// A corrected body closes the gap within this time. Further away it would fly through walls.
constexpr float SecondsToClose = 0.1f, WidestGap = 3;
}  // namespace

bool NetworkTransform::IsRemote() const {
    return !HasStateAuthority() && !NetObject()->IsPredicted();
}

void NetworkTransform::Spawned() {
    _drawn = Object().Find("InterpolationRoot");
    _from = _to = {};
    _gapSeconds = 0;
}

void NetworkTransform::Teleport(Vector3 position) {
    Object().SetPosition(position);
    _teleports += 1;
}

void NetworkTransform::StoreState() {
    _position = Object().Position();
    _rotation = Object().Rotation();
    Show(Runner().Tick());
}

void NetworkTransform::RestoreState() {
    // The state is rounded; where the object is already there, it keeps its exact pose.
    const MilliVector3 position = Object().Position();
    const MilliQuaternion rotation = Object().Rotation();
    if (Vector3(position) != _position.Get() || Quaternion(rotation) != _rotation.Get())
        Object().SetPose(_position, _rotation);
    Show(IsRemote() ? Runner().RemoteTicks().To : Runner().Tick());
}

void NetworkTransform::Show(int tick) {
    const bool teleported = std::exchange(_shownTeleports, _teleports) != _shownTeleports;
    const bool first = _to.tick == 0;
    if (tick != _to.tick) _from = _to;
    _to = {tick, Object().Position(), Object().Rotation()};
    if (first || teleported) _from = _to;
}

void NetworkTransform::BeginCorrection() {
    _teleportsBefore = _teleports;
    _gap = _to.position + _gap * (_gapSeconds / SecondsToClose);
}

void NetworkTransform::EndCorrection() {
    _gap = _gap - _to.position;
    const bool atOnce = _gap.Length() > WidestGap || _teleports != _teleportsBefore;
    _gapSeconds = atOnce ? 0 : SecondsToClose;
}

void NetworkTransform::Render() {
    if (!_drawn) return;
    const bool remote = IsRemote();
    const ShownTicks ticks = remote ? Runner().RemoteTicks() : Runner().LocalTicks();
    Vector3 position = Lerp(_from.position, _to.position, ticks.Fraction);
    if (remote) position += CarriedSince(ticks.Tick());
    _gapSeconds = std::max(0.f, _gapSeconds - Time().UnscaledDelta());
    position += _gap * (_gapSeconds / SecondsToClose);
    _drawn->SetPose(position, Slerp(_from.rotation, _to.rotation, ticks.Fraction));
}

}  // namespace Orvanta
