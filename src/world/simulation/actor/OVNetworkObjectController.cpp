#include "simulation/actor/OVNetworkObjectController.h"

#include "animation/Animator.h"
#include "collision/Collider.h"
#include "network/NetworkAnimator.h"
#include "simulation/actor/OVObject.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

namespace Orvanta {

void OVNetworkObjectController::OnCreated() {
    _cc = Object().Get<OVNetworkCharacterController>();
    _collider = Object().GetInChildren<Collider>();
    _ovObject = Object().GetInChildren<OVObject>();
    _wireAbility = _ovObject->FindAbility<WireAbility>();
    _nma = Object().GetInChildren<NetworkAnimator>();
    _animator = _nma->GetAnimator();
}

void OVNetworkObjectController::SetPlayerRef(PlayerRef player) {
    _playerRef = player;
    _ovObject->PlayerID = ToText(player);
}

GameObject* OVNetworkObjectController::EffectTransform() const {
    return &_nma->Object();
}

OrbAcquireDelayTimer* OVNetworkObjectController::GetOrbAcquireDelayTimer() const {
    return nullptr;
}

void OVNetworkObjectController::Spawned() {}

void OVNetworkObjectController::Despawned() {}

void OVNetworkObjectController::InitState() {}

}  // namespace Orvanta
