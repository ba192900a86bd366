#include <algorithm>
#include <vector>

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
    const GroupInteractionManager* groupManager = Groups();
    if (!groupManager) return;
    std::vector<OVSwitchObject*> switchesOfGroup;  // including this one
    for (const Ref<GroupObject>& object : groupManager->Objects()) {
        auto* switchObject = dynamic_cast<OVSwitchObject*>(object.Get());
        if (switchObject && switchObject->GetGroup() == GetGroup()) switchesOfGroup.push_back(switchObject);
    }
    float shortestDuration = _duration;
    for (const OVSwitchObject* each : switchesOfGroup)
        shortestDuration = std::min(shortestDuration, each->_duration);
    for (OVSwitchObject* each : switchesOfGroup) each->_duration = shortestDuration;
}

void OVSwitchObject::OnTriggerEnter(Collider& other) {
    if (!AgentOf(other)) return;
    if (IsPressed())
        PlayPressSound();  // on a client, the authority may already have pressed the group for this agent
    else
        Press(TickTimer::FromSeconds(_duration));
}

}  // namespace Orvanta
