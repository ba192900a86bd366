#include "network/NetworkTransform.h"

#include "core/Clock.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkTransform)

namespace {
// After a correction, the drawn object moves to its new position within the shortest time, or at the highest
// speed if that takes longer. Beyond the widest gap it jumps, since it would seem to fly through walls.
constexpr float ShortestToClose = 0.1f, FastestToClose = 20,
                WidestGap = 10;  // seconds, cells a second, cells
}  // namespace

bool NetworkTransform::IsRemote() const {
    return !HasStateAuthority() && !NetObject()->IsPredicted();
}

void NetworkTransform::Spawned() {
    _drawn = Object().Find("InterpolationRoot");
    _poses.clear();
    Remember();
    _gapLeft = 0;
    _carried = {};
}

void NetworkTransform::Teleport(Vector3 position) {
    Object().SetPosition(position);
    _teleports += 1;
    _arrivedAt = Runner().Tick();
}

// After a teleport in a collision callback, colliders at the new position are only reported in the next tick.
bool NetworkTransform::HasJustArrived() const {
    return Runner().Tick() <= _arrivedAt + 1;
}

void NetworkTransform::StoreState() {
    _position = Object().Position();
    _rotation = Object().Rotation();
    Remember();
}

void NetworkTransform::RestoreState() {
    // The state is rounded. An object that already has the rounded pose keeps its exact one.
    const MilliVector3 position = Object().Position();
    const MilliQuaternion rotation = Object().Rotation();
    if (Vector3(position) != _position.Get() || Quaternion(rotation) != _rotation.Get())
        Object().SetPose(_position, _rotation);
    Remember();
}

void NetworkTransform::Remember() {
    const int tick = Runner().Tick();
    // Corrected ticks replace their old poses.
    while (!_poses.empty() && _poses.back().tick >= tick) _poses.pop_back();
    _poses.push_back({tick, Object().Position(), Object().Rotation(), _teleports});
}

NetworkTransform::Pose NetworkTransform::PoseAt(double tick) {
    while (_poses.size() > 1 && _poses[1].tick <= tick) _poses.erase(_poses.begin());
    const Pose& from = _poses.front();
    const Pose& to = _poses[_poses.size() > 1];
    if (tick <= from.tick || from.teleports != to.teleports) return from;
    const float part = float((tick - from.tick) / (to.tick - from.tick));
    return {0, Lerp(from.position, to.position, part), Slerp(from.rotation, to.rotation, part), 0};
}

void NetworkTransform::BeginCorrection() {
    _teleportsBefore = _teleports;
    _gap = _poses.back().position + _gap * _gapLeft;
}

void NetworkTransform::EndCorrection() {
    _gap = _gap - _poses.back().position;
    const bool isTeleported = _teleports != _teleportsBefore;
    if (isTeleported) _arrivedAt = Runner().Tick();
    const bool atOnce = _gap.Length() > WidestGap || isTeleported;
    _gapLeft = atOnce ? 0 : 1;
}

// Remote objects are drawn at a past tick, but moving solids at the present one. So an object that stands on
// a platform or pushes a block is drawn as far along as the solid has moved since.
void NetworkTransform::Carry(Pose& pose, double tick) {
    // A larger change means that the object has just stepped onto a solid or left one.
    constexpr float mostAFrame = 0.3f;
    const Vector3 before = _carried;
    _carried = Solids().CarriedSince(pose.position, tick, Runner().LocalTicks().Tick());
    pose.position += _carried;
    if (Distance(before, _carried) < mostAFrame) return;
    _gap = before - _carried;
    _gapLeft = 1;
}

void NetworkTransform::Render() {
    const bool remote = IsRemote();
    const double tick = (remote ? Runner().RemoteTicks() : Runner().LocalTicks()).Tick();
    Pose pose = PoseAt(tick);
    if (!_drawn) return;
    if (remote) Carry(pose, tick);
    const float secondsToClose = std::max(ShortestToClose, _gap.Length() / FastestToClose);
    _gapLeft = std::max(0.f, _gapLeft - Time().UnscaledDelta() / secondsToClose);
    pose.position += _gap * _gapLeft;
    _drawn->SetPose(pose.position, pose.rotation);
}

}  // namespace Orvanta
