#include "level/objects/groups/GroupInteractionManager.h"

#include "level/objects/groups/GroupObject.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupInteractionManager)

// On a client that joins during a race, the group can already be pressed.
void GroupInteractionManager::Add(GroupObject& object) {
    _objects.push_back(&object);
    if (IsSpawned() && IsPressed(object.GetGroup())) object.SetPressed(true);
}

void GroupInteractionManager::Press(Group group, TickTimer end) {
    if (!HasStateAuthority()) return;
    if (!IsPressed(group)) {
        if (_pressed.Size() == _pressed.Capacity()) return;
        _pressed.Add(group);
    }
    if (end.Running()) _ends[group] = std::max(_ends[group], end);
}

void GroupInteractionManager::Release(Group group) {
    if (IsPressed(group)) _pressed.RemoveAt(IndexOf(group));
}

void GroupInteractionManager::Tick() {
    std::erase_if(_ends, [this](const auto& one) {
        const auto& [group, end] = one;
        if (!end.Expired()) return false;
        Release(group);
        return true;
    });
}

void GroupInteractionManager::Reset() {
    _pressed.Clear();
    _ends.clear();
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
