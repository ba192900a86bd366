/*
 * Turns contact with a living agent into a call of OnHit on the authority. If that uses the object
 * up, the replicated RespawnTimer starts, and its change triggers the effects. Tick hides the
 * model until the timer has run out.
 */
#include "level/objects/spawned/OVOnHitboxBase.h"

#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

void OVOnHitboxBase::OnEnabled() {
    Object().Get<Collider>()->SetEnabled(true);
}

void OVOnHitboxBase::Disappear() {
    // Without an interval, the timer stays unset and IsActivated true, so only the disabled
    // collider prevents further hits.
    if (_respawnInterval > 0)
        RespawnTimer = TickTimer::FromSeconds(_respawnInterval);
    else
        Object().Get<Collider>()->SetEnabled(false);
}

void OVOnHitboxBase::OnTriggerStay(Collider& other) {
    if (!IsSpawned() || !HasStateAuthority() || !IsActivated()) return;
    Agent* agent = other.Object().Get<Agent>();
    if (!agent || !agent->IsValid() || agent->IsDead()) return;
    const bool isUsedUp = OnHit(*agent);
    if (isUsedUp) Disappear();
}

void OVOnHitboxBase::Tick() {
    Object().Find("Model")->SetActive(IsActivated());
}

void OVOnHitboxBase::OnRespawnTimerChanged() {
    if (IsActivated()) return;
    ShowEffect(_vanishEffect, Object().Position());
    Sounds->Play(_vanishSound, Object(), SameClipPlayType::StopAndPlay);
    OnDisappeared();
}

}  // namespace Orvanta
