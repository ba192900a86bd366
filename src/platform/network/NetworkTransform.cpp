#include "network/NetworkTransform.h"

#include "core/Clock.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkTransform)

namespace {
// A corrected body closes a gap within the shortest time; a wide one takes longer, so that it doesn't look like a jump. Further
// away it would fly through walls.
constexpr float ShortestToClose = 0.1f, FastestToClose = 20, WidestGap = 10;  // seconds, cells a second, cells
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

// Contacts are found at the end of a tick, so it meets those around its new place in the next one.
bool NetworkTransform::HasJustArrived() const {
    return Runner().Tick() <= _arrivedAt + 1;
}

void NetworkTransform::StoreState() {
    _position = Object().Position();
    _rotation = Object().Rotation();
    Remember();
}

void NetworkTransform::RestoreState() {
    // The state is rounded; where the object is already there, it keeps its exact pose.
    const MilliVector3 position = Object().Position();
    const MilliQuaternion rotation = Object().Rotation();
    if (Vector3(position) != _position.Get() || Quaternion(rotation) != _rotation.Get())
        Object().SetPose(_position, _rotation);
    Remember();
}

void NetworkTransform::Remember() {
    const int tick = Runner().Tick();
    while (!_poses.empty() && _poses.back().tick >= tick) _poses.pop_back();  // they are put right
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

// Who is drawn as of a while ago is drawn on his platform, or beside the block that he pushes, as it is now.
void NetworkTransform::Carry(Pose& pose, double tick) {
    constexpr float mostAFrame = 0.3f;  // unless he has just come onto it, or left it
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
