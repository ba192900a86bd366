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
    if (Groups()) Join({Group::E::Gates, int(Groups()->Objects().size())});
    GroupObject::OnPlaced(level, cell);
}

void Teleport::ConnectTo(GameObject& exit) {
    _exit = &exit;
    Object().GetInChildren<Visual>()->Set("entrance", 1);
}

void Teleport::Take(const Collider& other) {
    if (!IsEntrance() || !IsOpen() || !IsRunning() || !Move(other)) return;
    if (Groups() && Groups()->HasStateAuthority()) Groups()->TriggerGroup(GetGroup());
}

// Returns false if the object isn't moved, or is moved by another peer. An object that has just arrived must
// leave the area first. Otherwise two teleports that lead to each other would move it back and forth forever.
bool Teleport::Move(const Collider& other) const {
    const GameObject& object = other.Object();
    if (auto* block = object.Get<IDynamicObject>()) {
        if (!Groups() || !Groups()->HasStateAuthority() || block->HasJustArrived()) return false;
        block->TeleportObject(_exit->Position());
        return true;
    }
    auto* traveller = object.Get<NetworkTransform>();
    const bool isPartOfLevel = object.GetLayer() == Object().GetLayer();
    if (!traveller || !traveller->IsSpawned() || isPartOfLevel) return false;
    if (!traveller->HasStateAuthority() && !traveller->HasInputAuthority()) return false;
    if (traveller->HasJustArrived()) return false;
    if (Agent* agent = AgentOf(other)) agent->CancelWire(true);
    traveller->Teleport(_exit->Position());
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
