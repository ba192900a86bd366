#include <algorithm>

#include "level/format/InteractionSaves.h"
#include "level/objects/groups/Pressable.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A switch that presses its group when an agent runs over it. It springs back after some time.
class OVSwitchObject final : public Pressable, public IFromInteractionSave<UserSwitchSave> {
    void SetUserData(const UserSwitchSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void OnTriggerEnter(Collider& other) override;

    float _duration = 0;  // seconds
};
REGISTER_COMPONENT(OVSwitchObject)

void OVSwitchObject::SetUserData(const UserSwitchSave& save) {
    constexpr float minDuration = 0.1f, maxDuration = 600;
    SetGroup({Group::E::Switches, save.GroupID});
    _duration = std::clamp(save.Duration, minDuration, maxDuration);
    Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
}

// Gives all switches of the group the same duration, which is the shortest of their durations.
void OVSwitchObject::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    Pressable::OnPlaced(level, cell);
    if (!Groups()) return;
    // The switches that were placed before this one already agree, so comparing each with this one is enough.
    for (const Ref<GroupObject>& object : Groups()->Objects()) {
        auto* other = dynamic_cast<OVSwitchObject*>(object.Get());
        if (!other || other->GetGroup() != GetGroup()) continue;
        const float shortestDuration = std::min(_duration, other->_duration);
        _duration = shortestDuration;
        other->_duration = shortestDuration;
    }
}

void OVSwitchObject::OnTriggerEnter(Collider& other) {
    if (!AgentOf(other)) return;
    if (IsPressed())
        PlayPressSound();  // on a client, the authority may already have pressed the group for this agent
    else
        Press(TickTimer::FromSeconds(_duration));
}

}  // namespace Orvanta
