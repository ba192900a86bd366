#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedList.h"
#include "network/TickTimer.h"

namespace Orvanta {

class GroupObject;

// Identifies objects of a level that work together, such as a switch and its barriers.
struct Group {
    enum class E : int32_t { Switches, Colors, Gates };
    E Type = E::Switches;
    int32_t ID = 0;  // for switches and what they control, the map sets it

    friend auto operator<=>(Group, Group) = default;
};

// Replicates which groups of level objects are pressed, for example by a runner on a switch. Each scene in
// which levels are played has this component.
class GroupInteractionManager final : public SharedLevelState {
public:
    static inline PerGameInstance<Ref<GroupInteractionManager>> Instance;

    void Register(GroupObject& object);
    const std::vector<Ref<GroupObject>>& Objects() const { return _objects; }

    bool IsPressed(Group group) const { return IndexOf(group) < _pressed.Size(); }

    // --- on the authority
    void Press(Group group);  // until Release or Reset is called
    // Presses a group until the timer expires. If the group has been pressed with several timers, it stays
    // pressed until the last one has expired.
    void Press(Group group, TickTimer releaseTimer);
    void Release(Group group);
    // Calls OnTrigger of all objects of the group on all peers.
    void TriggerGroup(Group group) { RPC_OnTriggerGroup(group.Type, group.ID); }

private:
    void OnCreated() override { *Instance = this; }
    void Tick() override;
    void Reset() override;
    size_t IndexOf(Group group) const {
        return size_t(std::distance(_pressed.begin(), std::find(_pressed.begin(), _pressed.end(), group)));
    }
    void OnPressedChanged();
    void OnTriggerGroup(Group::E type, int32_t id);
    RemoteCall<&GroupInteractionManager::OnTriggerGroup> RPC_OnTriggerGroup{this, From::Authority, To::All};

    ReplicatedList<Group, MaxSharedObjects> _pressed{
        this, "_pressed", &GroupInteractionManager::OnPressedChanged};

    std::vector<Ref<GroupObject>> _objects;
    std::map<Group, TickTimer> _releaseTimers;  // of groups that were pressed with a timer
};

}  // namespace Orvanta
