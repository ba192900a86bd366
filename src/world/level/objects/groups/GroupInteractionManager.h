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

// Things of a level that work together.
struct Group {
    enum class E : int32_t { Switches, Colors, Gates };
    E Type = E::Switches;
    int32_t ID = 0;  // maps give switches theirs

    friend auto operator<=>(Group, Group) = default;
};

// Which groups are pressed, the same for everybody. Part of the level's scene.
class GroupInteractionManager final : public SharedLevelState {
public:
    static inline const PerGame<Ref<GroupInteractionManager>> Instance;

    void Add(GroupObject& object);
    const std::vector<Ref<GroupObject>>& Objects() const { return _objects; }

    bool IsPressed(Group group) const { return IndexOf(group) < _pressed.Size(); }

    // --- on the authority
    // For at least so long from now on; without an end, until it is released.
    void Press(Group group, TickTimer end = {});
    void Release(Group group);
    // Each object of the group does once what it does then, on all peers.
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

    ReplicatedList<Group, MostShared> _pressed{this, "_pressed", &GroupInteractionManager::OnPressedChanged};

    std::vector<Ref<GroupObject>> _objects;
    std::map<Group, TickTimer> _ends;  // of those that are released by themselves
};

}  // namespace Orvanta
