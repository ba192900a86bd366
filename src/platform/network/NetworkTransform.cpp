#include "network/NetworkTransform.h"

#include "core/Clock.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkTransform)

namespace {
// After a correction, the drawn object moves to its new position in MinCorrectionSeconds, or at
// MaxCorrectionSpeed if that takes longer. If the distance is larger than MaxCorrectionGap, the object jumps,
// because it would seem to fly through walls.
constexpr float MinCorrectionSeconds = 0.1f;
constexpr float MaxCorrectionSpeed = 20;  // in cells a second
constexpr float MaxCorrectionGap = 10;    // in cells
}  // namespace

bool NetworkTransform::IsRemote() const {
    return !HasStateAuthority() && !NetObject()->IsPredicted();
}

void NetworkTransform::Spawned() {
    _drawn = Object().Find("InterpolationRoot");
    _poses.clear();
    RecordPose();
    _gapFraction = 0;
    _solidOffset = {};
}

void NetworkTransform::Teleport(Vector3 position) {
    Object().SetPosition(position);
    _teleports += 1;
    _teleportTick = Runner().Tick();
}

// Also true in the tick after a teleport: if a collision callback has teleported the object, contacts at the
// new position only begin in that tick.
bool NetworkTransform::HasJustArrived() const {
    return Runner().Tick() <= _teleportTick + 1;
}

void NetworkTransform::StoreState() {
    _position = Object().Position();
    _rotation = Object().Rotation();
    RecordPose();
}

void NetworkTransform::RestoreState() {
    // The state is rounded. An object that already has the rounded pose keeps its exact one.
    const MilliVector3 position = Object().Position();
    const MilliQuaternion rotation = Object().Rotation();
    if (Vector3(position) != _position.Get() || Quaternion(rotation) != _rotation.Get())
        Object().SetPose(_position, _rotation);
    RecordPose();
}

void NetworkTransform::RecordPose() {
    const int tick = Runner().Tick();
    // Corrected ticks replace their old poses.
    while (!_poses.empty() && _poses.back().tick >= tick) _poses.pop_back();
    _poses.push_back({tick, Object().Position(), Object().Rotation(), _teleports});
}

NetworkTransform::Pose NetworkTransform::PoseAt(double tick) {
    while (_poses.size() > 1 && _poses[1].tick <= tick) _poses.erase(_poses.begin());
    const Pose& from = _poses.front();
    const Pose& to = _poses.size() > 1 ? _poses[1] : from;
    if (tick <= from.tick || from.teleports != to.teleports) return from;
    const float fraction = float((tick - from.tick) / (to.tick - from.tick));
    return {0, Lerp(from.position, to.position, fraction), Slerp(from.rotation, to.rotation, fraction), 0};
}

void NetworkTransform::BeginCorrection() {
    _teleportsBeforeCorrection = _teleports;
    _positionBeforeCorrection = _poses.back().position + _gap * _gapFraction;
}

void NetworkTransform::EndCorrection() {
    _gap = _positionBeforeCorrection - _poses.back().position;
    const bool isTeleported = _teleports != _teleportsBeforeCorrection;
    if (isTeleported) _teleportTick = Runner().Tick();
    const bool closesAtOnce = isTeleported || _gap.Length() > MaxCorrectionGap;
    _gapFraction = closesAtOnce ? 0 : 1;
}

// Moves the drawn pose of a remote object along with the platform on which it stands or the block that it
// pushes. This is needed because remote objects are drawn at a past tick, but moving solids at the current
// one.
void NetworkTransform::MoveWithSolid(Pose& pose, double tick) {
    // A larger change means that the object has just stepped onto a solid or left one.
    constexpr float maxChangePerFrame = 0.3f;
    const Vector3 previousOffset = _solidOffset;
    _solidOffset = Solids().MovementOfTouched(pose.position, tick, Runner().LocalTicks().Tick());
    pose.position += _solidOffset;
    if (Distance(previousOffset, _solidOffset) < maxChangePerFrame) return;
    _gap = previousOffset - _solidOffset;
    _gapFraction = 1;
}

void NetworkTransform::Render() {
    const bool isRemote = IsRemote();
    const double tick = (isRemote ? Runner().RemoteTicks() : Runner().LocalTicks()).Tick();
    Pose pose = PoseAt(tick);
    if (!_drawn) return;
    if (isRemote) MoveWithSolid(pose, tick);
    const float secondsToClose = std::max(MinCorrectionSeconds, _gap.Length() / MaxCorrectionSpeed);
    _gapFraction = std::max(0.f, _gapFraction - Time().UnscaledDelta() / secondsToClose);
    pose.position += _gap * _gapFraction;
    _drawn->SetPose(pose.position, pose.rotation);
}

}  // namespace Orvanta
