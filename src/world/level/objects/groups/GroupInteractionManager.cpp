/*
 * Keeps the list of pressed groups and passes its changes on to the registered objects. Press and
 * Release edit the replicated list, whose callback hands each object the state of its group;
 * SetPressed ignores a state that hasn't changed. A timed press also stores a timer, and Tick
 * releases the group once that has expired.
 */
#include "level/objects/groups/GroupInteractionManager.h"

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupInteractionManager)

void GroupInteractionManager::Register(GroupObject& object) {
    _objects.push_back(&object);
    // If a client joins during a race, the group may already be pressed.
    const bool isPressed = IsSpawned() && IsPressed(object.GetGroup());
    if (isPressed) object.SetPressed(true);
}

void GroupInteractionManager::Press(Group group) {
    if (!HasStateAuthority() || IsPressed(group)) return;
    const bool isFull = _pressed.Size() == _pressed.Capacity();
    if (!isFull) _pressed.Add(group);
}

void GroupInteractionManager::Press(Group group, TickTimer releaseTimer) {
    Press(group);
    // The press above is dropped if the list is full, and then no timer may be stored for the
    // group.
    if (!HasStateAuthority() || !IsPressed(group)) return;
    TickTimer& latestTimer = _releaseTimers[group];
    latestTimer = std::max(latestTimer, releaseTimer);
}

void GroupInteractionManager::Release(Group group) {
    // For a group that isn't pressed, IndexOf returns the list's size, which is no valid index to
    // remove.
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
