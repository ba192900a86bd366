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

// Each teleport is a group of its own. All peers place the teleports in the same order, so the group gets the
// same number everywhere.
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

// Returns false if the object isn't moved, or is moved by another peer. An object that has just arrived must
// leave the area first. Otherwise two teleports that lead to each other would move it back and forth forever.
bool Teleport::MoveToExit(const Collider& other) const {
    const GameObject& object = other.Object();
    if (auto* block = object.Get<IDynamicObject>()) return MoveBlockToExit(*block);
    auto* transform = object.Get<NetworkTransform>();
    const bool isPartOfLevel = object.GetLayer() == Object().GetLayer();
    if (!transform || !transform->IsSpawned() || isPartOfLevel) return false;
    const bool isSimulatedHere = transform->HasStateAuthority() || transform->HasInputAuthority();
    if (!isSimulatedHere || transform->HasJustArrived()) return false;
    if (Agent* agent = AgentOf(other)) ReleaseWire(*agent);
    transform->Teleport(_exit->Position());
    return true;
}

bool Teleport::MoveBlockToExit(IDynamicObject& block) const {
    const bool isAuthority = Groups() && Groups()->HasStateAuthority();
    if (!isAuthority || block.HasJustArrived()) return false;
    block.TeleportObject(_exit->Position());
    return true;
}

// Shows the teleport on all peers. Clients can't detect it, because they only receive the positions before
// and after it.
void Teleport::OnTrigger() {
    if (!_exit) return;
    for (const GameObject* end : {&Object(), _exit.Get()}) {
        ShowEffect(_effect, end->Position());
        Sounds->Play(_teleportSound, end->Position(), SameClipPlayType::MultiPlay);
    }
}

}  // namespace Orvanta
