#include "network/prediction/MovingSolids.h"

#include "core/Peer.h"

namespace Orvanta {

namespace {
const PerPeer<MovingSolids> solids;
}

MovingSolids& Solids() {
    return *solids;
}

void MovingSolids::Add(GameObject& solid) {
    const auto known = [&](const Solid& other) { return other.object == &solid; };
    if (std::none_of(_solids.begin(), _solids.end(), known)) _solids.push_back({&solid, {}, {}});
}

void MovingSolids::Remember(int tick) {
    std::erase_if(_solids, [](const Solid& solid) { return !solid.object; });
    for (Solid& solid : _solids)
        solid.poses[size_t(tick) % Ticks] = {tick, solid.object->Position(), solid.object->Rotation()};
}

void MovingSolids::Put(const Solid& solid, const Pose& pose) {
    if (solid.object->Position() != pose.position || solid.object->Rotation() != pose.rotation)
        solid.object->SetPose(pose.position, pose.rotation);
}

MovingSolids::Then::Then(MovingSolids& solids) : _solids(solids) {
    for (Solid& solid : _solids._solids)
        if (solid.object) solid.now = {0, solid.object->Position(), solid.object->Rotation()};
}

MovingSolids::Then::~Then() {
    for (const Solid& solid : _solids._solids)
        if (solid.object) Put(solid, solid.now);
}

void MovingSolids::Then::Show(int tick) {
    for (const Solid& solid : _solids._solids) {
        const Pose& pose = solid.poses[size_t(tick) % Ticks];
        if (solid.object && pose.tick == tick) Put(solid, pose);
    }
}

}  // namespace Orvanta
