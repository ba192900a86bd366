#include "network/NetworkTransform.h"

#include "core/Clock.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkTransform)

namespace {
// After a correction, the drawn object moves to its new position in MinSmoothingSeconds, or at
// MaxSmoothingSpeed if that takes longer. If the distance is larger than MaxSmoothedDistance, the object
// jumps instead, because otherwise it would seem to fly through walls.
constexpr float MinSmoothingSeconds = 0.1f;
constexpr float MaxSmoothingSpeed = 20;    // in cells a second
constexpr float MaxSmoothedDistance = 10;  // in cells
}  // namespace

bool NetworkTransform::IsRemote() const {
    return !HasStateAuthority() && !NetObject()->IsPredicted();
}

void NetworkTransform::Spawned() {
    _drawnObject = Object().Find("InterpolationRoot");
    _poses.clear();
    RecordPose();
    _smoothingLeft = 0;
    _solidOffset = {};
}

void NetworkTransform::Teleport(Vector3 position) {
    Object().SetPosition(position);
    _teleports += 1;
    _teleportTick = Runner().Tick();
}

// Also returns true in the tick after the teleport, because a collision callback may have teleported the
// object. Contacts at the new position then begin one tick later.
bool NetworkTransform::HasJustArrived() const {
    return Runner().Tick() <= _teleportTick + 1;
}

void NetworkTransform::StoreState() {
    _position = Object().Position();
    _rotation = Object().Rotation();
    RecordPose();
}

void NetworkTransform::RestoreState() {
    // The pose in the state is rounded. If the object's exact pose only differs by this rounding, the object
    // keeps its exact pose.
    const MilliVector3 position = Object().Position();
    const MilliQuaternion rotation = Object().Rotation();
    if (Vector3(position) != _position.Get() || Quaternion(rotation) != _rotation.Get())
        Object().SetPose(_position, _rotation);
    RecordPose();
}

void NetworkTransform::RecordPose() {
    const int tick = Runner().Tick();
    // If this tick runs again after a correction, replace its old pose and remove those of later ticks.
    while (!_poses.empty() && _poses.back().tick >= tick) _poses.pop_back();
    _poses.push_back(
        {.tick = tick, .pose = {Object().Position(), Object().Rotation()}, .teleports = _teleports});
}

// Removes the poses that aren't needed to draw `tick` or later ticks. The last pose at or before `tick`
// stays, because the drawn pose is interpolated from it.
void NetworkTransform::RemoveUnneededPoses(double tick) {
    while (_poses.size() > 1 && _poses[1].tick <= tick) _poses.erase(_poses.begin());
}

// Returns the pose at `tick`, interpolated between the first two recorded poses. Call
// RemoveUnneededPoses(tick) first, so that `tick` lies between these two.
NetworkTransform::Pose NetworkTransform::PoseAt(double tick) const {
    const RecordedPose& from = _poses.front();
    if (_poses.size() == 1 || tick <= from.tick) return from.pose;
    const RecordedPose& to = _poses[1];
    const bool isTeleported = from.teleports != to.teleports;
    if (isTeleported) return from.pose;
    const float fraction = float((tick - from.tick) / (to.tick - from.tick));
    return {Lerp(from.pose.position, to.pose.position, fraction),
        Slerp(from.pose.rotation, to.pose.rotation, fraction)};
}

void NetworkTransform::BeginCorrection() {
    _teleportsBeforeCorrection = _teleports;
    _drawnPositionBeforeCorrection = _poses.back().pose.position + RemainingSmoothingOffset();
}

void NetworkTransform::EndCorrection() {
    const bool isTeleported = _teleports != _teleportsBeforeCorrection;
    if (isTeleported) _teleportTick = Runner().Tick();
    StartSmoothing(_drawnPositionBeforeCorrection - _poses.back().pose.position);
    const bool jumps = isTeleported || _smoothingOffset.Length() > MaxSmoothedDistance;
    if (jumps) _smoothingLeft = 0;
}

void NetworkTransform::StartSmoothing(Vector3 offset) {
    _smoothingOffset = offset;
    _smoothingLeft = 1;
}

// Moves the drawn pose of a remote object along with the platform on which it stands or the block that it
// pushes.
void NetworkTransform::MoveWithSolid(Pose& pose, double tick) {
    // If _solidOffset changes by at least this much in a frame, the object has stepped on or off a solid.
    constexpr float maxChangePerFrame = 0.3f;
    const Vector3 previousOffset = _solidOffset;
    _solidOffset = Solids().DisplacementOfTouchedSolid(pose.position, tick, Runner().LocalMoment().Tick());
    pose.position += _solidOffset;
    const bool hasSteppedOnOrOff = Distance(previousOffset, _solidOffset) >= maxChangePerFrame;
    if (hasSteppedOnOrOff) StartSmoothing(previousOffset - _solidOffset);
}

// Brings the drawn object closer to its new position.
void NetworkTransform::AdvanceSmoothing() {
    const float smoothingSeconds =
        std::max(MinSmoothingSeconds, _smoothingOffset.Length() / MaxSmoothingSpeed);
    _smoothingLeft = std::max(0.f, _smoothingLeft - Time().UnscaledDelta() / smoothingSeconds);
}

void NetworkTransform::Render() {
    const bool isRemote = IsRemote();
    const ShownMoment shownMoment = isRemote ? Runner().RemoteMoment() : Runner().LocalMoment();
    const double tick = shownMoment.Tick();
    RemoveUnneededPoses(tick);
    if (!_drawnObject) return;
    Pose pose = PoseAt(tick);
    // Remote objects are drawn at a past tick, but moving solids at the current one. Without this call, an
    // object would seem to lag behind the platform on which it stands.
    if (isRemote) MoveWithSolid(pose, tick);
    AdvanceSmoothing();
    pose.position += RemainingSmoothingOffset();
    _drawnObject->SetPose(pose.position, pose.rotation);
}

}  // namespace Orvanta
