#include "level/objects/groups/GroupInteractionManager.h"

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupInteractionManager)

void GroupInteractionManager::Register(GroupObject& object) {
    _objects.push_back(&object);
    // If a client joins during a race, the group may already be pressed.
    const bool isPressed = IsSpawned() && IsPressed(object.GetGroup());
    if (isPressed) object.SetPressed(isPressed);
}

// Switches and plates always press their group with a timer, gates and colours never do.
void GroupInteractionManager::Press(Group group, TickTimer releaseTimer) {
    if (!HasStateAuthority()) return;
    if (!IsPressed(group)) {
        const bool isFull = _pressed.Size() == _pressed.Capacity();
        if (isFull) return;
        _pressed.Add(group);
    }
    const bool hasTimer = releaseTimer.Running();
    if (!hasTimer) return;  // the group stays pressed until Release or Reset is called
    TickTimer& latestTimer = _releaseTimers[group];
    latestTimer = std::max(latestTimer, releaseTimer);
}

void GroupInteractionManager::Release(Group group) {
    if (IsPressed(group)) _pressed.RemoveAt(IndexOf(group));
}

void GroupInteractionManager::Tick() {
    const auto releaseIfExpired = [this](const auto& entry) {
        const auto& [group, timer] = entry;
        if (!timer.Expired()) return false;
        Release(group);
        return true;
    };
    std::erase_if(_releaseTimers, releaseIfExpired);
}

void GroupInteractionManager::Reset() {
    _pressed.Clear();
    _releaseTimers.clear();
}

void GroupInteractionManager::OnPressedChanged() {
    for (const Ref<GroupObject>& object : _objects)
        if (object) object->SetPressed(IsPressed(object->GetGroup()));
}

void GroupInteractionManager::OnTriggerGroup(Group::E type, int32_t id) {
    for (const Ref<GroupObject>& object : _objects)
        if (object && object->GetGroup() == Group{type, id}) object->OnTrigger();
}

}  // namespace Orvanta
