/*
 * Takes an object from touch to return. On the authority, OnTriggerStay asks OnTouched and then
 * calls VanishForAll, which records the loss in VanishedObjects and also hides the object here.
 * Other peers start at Vanish when the record changes. Vanish hides the model at once or after
 * _waitDuration, and Return shows it again.
 */
#include "level/objects/vanishing/VanishingObject.h"

#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/objects/vanishing/VanishedObjects.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"
#include "tasks/Waits.h"

namespace Orvanta {

void VanishingObject::OnPlaced(LevelSpawner&, Vector2Int) {
    if (VanishedObjects* vanished = VanishedObjects::Instance->Get()) _number = vanished->Register(*this);
}

void VanishingObject::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    if (!agent || !agent->HasStateAuthority() || agent->IsDead()) return;
    // Must come before OnTouched, which may already give the reward: a SuperCoin is counted there,
    // even if the object then couldn't vanish.
    if (_isGone || !IsRaceRunning() || !CanVanish()) return;
    const bool isTaken = OnTouched(*agent);
    if (isTaken) VanishForAll(agent->GetPlayerRef());
}

bool VanishingObject::CanVanish() const {
    const VanishedObjects* vanished = VanishedObjects::Instance->Get();
    return vanished && vanished->CanVanish(_number);
}

bool VanishingObject::IsDisappearing() const {
    return _isGone && Object().Find("Model")->ActiveSelf();
}

// The authority hides the object immediately instead of after the tick, so that a second runner can't take it
// in the same tick.
void VanishingObject::VanishForAll(PlayerRef taker) {
    if (!CanVanish()) return;
    (*VanishedObjects::Instance)->SetGone(_number, taker, RespawnInterval());
    Vanish(taker);
}

void VanishingObject::Vanish(PlayerRef taker) {
    if (_isGone) return;
    // Set before the delay, so that an object that is still visible can't be taken again.
    _isGone = true;
    Sounds->Play(_vanishSound, Object(), SameClipPlayType::StopAndPlay);
    OnVanished(taker);
    if (_waitDuration > 0)
        HideAfterDelay(taker);
    else
        Hide(taker);
}

Routine VanishingObject::HideAfterDelay(PlayerRef taker) {
    ShowWhetherTaken();
    co_await Delay(_waitDuration);
    // The object may have returned during the delay, for example at the end of the round. Hiding
    // it then would leave an object that can be taken but not seen.
    if (_isGone) Hide(taker);
}

void VanishingObject::ShowWhetherTaken() {
    for (Visual* visual : Object().Find("Model")->GetAll<Visual>(Inactive::Include))
        visual->Set("taken", _isGone);
}

void VanishingObject::Hide(PlayerRef taker) {
    Object().Find("Model")->SetActive(false);
    ShowEffect(_vanishEffect, Object().Position());
    OnHidden(taker);
}

void VanishingObject::Return() {
    _isGone = false;
    Object().Find("Model")->SetActive(true);
    // Without a delay, "taken" was never set, so there is nothing to reset.
    if (_waitDuration > 0) ShowWhetherTaken();
}

}  // namespace Orvanta
