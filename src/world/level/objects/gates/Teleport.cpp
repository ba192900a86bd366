#include "level/objects/gates/Teleport.h"

#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/objects/moving/IDynamicObject.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkTransform.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Gives each teleport a group number that no other teleport has. All peers place the teleports in the same
// order, so a teleport gets the same number on all of them.
void Teleport::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    if (Groups()) {
        const int groupId = int(Groups()->Objects().size());
        SetGroup({Group::E::Gates, groupId});
    }
    GroupObject::OnPlaced(level, cell);
}

void Teleport::ConnectTo(GameObject& exit) {
    _exit = &exit;
    Object().GetInChildren<Visual>()->Set("entrance", 1);
}

void Teleport::TryTeleport(const Collider& other) {
    if (!IsEntrance() || !IsOpen() || !IsRaceRunning()) return;
    const bool hasMoved = MoveToExit(other);
    if (hasMoved && Groups() && Groups()->HasStateAuthority()) Groups()->TriggerGroup(GetGroup());
}

// Returns true if this peer has moved the object. An object that has just arrived at a teleport isn't moved
// again, because two teleports that lead to each other would otherwise move it back and forth forever.
bool Teleport::MoveToExit(const Collider& other) const {
    const GameObject& object = other.Object();
    // Blocks that runners can push have no NetworkTransform.
    if (auto* dynamicObject = object.Get<IDynamicObject>()) return MoveDynamicObjectToExit(*dynamicObject);
    auto* transform = object.Get<NetworkTransform>();
    const bool ignoresTeleports = object.GetLayer() == Layer("TriggerBlock");  // such as the crown
    if (!transform || !transform->IsSpawned() || ignoresTeleports) return false;
    const bool isSimulatedHere = transform->HasStateAuthority() || transform->HasInputAuthority();
    if (!isSimulatedHere || transform->HasJustArrived()) return false;
    if (Agent* agent = AgentOf(other)) ReleaseWire(*agent);
    transform->Teleport(_exit->Position());
    return true;
}

bool Teleport::MoveDynamicObjectToExit(IDynamicObject& object) const {
    const bool isAuthority = Groups() && Groups()->HasStateAuthority();
    if (!isAuthority || object.HasJustArrived()) return false;
    object.TeleportObject(_exit->Position());
    return true;
}

// Shows the effects of a teleport. The authority calls this function on all peers, because a client only
// detects by itself when its own runner is teleported.
void Teleport::OnTrigger() {
    if (!_exit) return;
    for (const GameObject* end : {&Object(), _exit.Get()}) {
        ShowEffect(_effect, end->Position());
        Sounds->Play(_teleportSound, end->Position(), SameClipPlayType::MultiPlay);
    }
}

}  // namespace Orvanta
