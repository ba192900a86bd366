#include "level/objects/gates/Teleport.h"

#include "collision/Collider.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkTransform.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Each is a group of its own. All peers place them in the same order, so they agree on its number.
void Teleport::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    if (Groups()) Join({Group::E::Gates, int(Groups()->Objects().size())});
    GroupObject::OnPlaced(level, cell);
}

void Teleport::ConnectTo(GameObject& exit) {
    _exit = &exit;
    Object().GetInChildren<Visual>()->Set("entrance", 1);
}

void Teleport::Take(const Collider& other) {
    auto* traveller = other.Object().Get<NetworkTransform>();
    const bool isPartOfLevel = other.Object().GetLayer() == Object().GetLayer();
    if (!IsEntrance() || !IsOpen() || !IsRunning() || !traveller || !traveller->IsSpawned() || isPartOfLevel)
        return;
    if (!traveller->HasStateAuthority() && !traveller->HasInputAuthority()) return;
    if (Agent* agent = AgentOf(other)) agent->CancelWire(true);
    traveller->Teleport(_exit->Position());
    if (Groups() && Groups()->HasStateAuthority()) Groups()->TriggerGroup(GetGroup());
}

// A client gets only the states before and after, so it can't see for itself who goes in.
void Teleport::OnTrigger() {
    if (!_exit) return;
    for (const GameObject* end : {&Object(), _exit.Get()}) {
        ShowEffect(_effect, end->Position());
        Sounds->Play(_teleportSound, end->Position(), SameClipPlayType::MultiPlay);
    }
}

}  // namespace Orvanta
