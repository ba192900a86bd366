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
    if (VanishedObjects* vanished = VanishedObjects::Instance->Get()) _number = vanished->Add(*this);
}

void VanishingObject::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    if (!_isGone && agent && agent->HasStateAuthority() && !agent->IsDead() && IsRunning() && CanVanish() &&
        OnTouched(*agent))
        Leave(agent->GetPlayerRef());
}

bool VanishingObject::CanVanish() const {
    const VanishedObjects* vanished = VanishedObjects::Instance->Get();
    return vanished && vanished->CanVanish(_number);
}

bool VanishingObject::IsGoing() const {
    return _isGone && Object().Find("Model")->ActiveSelf();
}

// The authority hides the object at once, so that a second runner can't take it in the same tick.
void VanishingObject::Leave(PlayerRef by) {
    if (!CanVanish()) return;
    (*VanishedObjects::Instance)->Add(_number, by, RespawnInterval());
    Vanish(by);
}

void VanishingObject::Vanish(PlayerRef by) {
    if (std::exchange(_isGone, true)) return;
    Sounds->Play(_vanishSound, Object(), SameClipPlayType::StopAndPlay);
    OnVanished(by);
    if (_waitDuration > 0)
        Fade(by);
    else
        Hide(by);
}

Routine VanishingObject::Fade(PlayerRef by) {
    ShowTaken(true);
    co_await Delay(_waitDuration);
    if (_isGone) Hide(by);
}

void VanishingObject::ShowTaken(bool isTaken) {
    for (Visual* visual : Object().Find("Model")->GetAll<Visual>(Inactive::Include))
        visual->Set("taken", isTaken);
}

void VanishingObject::Hide(PlayerRef by) {
    Object().Find("Model")->SetActive(false);
    ShowEffect(_vanishEffect, Object().Position());
    OnHidden(by);
}

void VanishingObject::Return() {
    _isGone = false;
    Object().Find("Model")->SetActive(true);
    if (_waitDuration > 0) ShowTaken(false);
}

}  // namespace Orvanta
