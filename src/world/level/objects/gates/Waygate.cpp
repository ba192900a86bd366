#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/gates/Teleport.h"
#include "level/objects/gates/WaygateManager.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A locked teleport. A runner who comes near with a key opens it for all runners until the round ends.
class Waygate final : public Teleport, public IFromInteractionSave<UserWaygateSave> {
    void SetUserData(const UserWaygateSave&) override {}
    bool IsOpen() const override { return IsPressed(); }  // a key presses the gate's group
    void ChangeGroupEvent(bool isOpen) override {
        if (isOpen) Sounds->Play(_unlockSound, Object().Position(), SameClipPlayType::MultiPlay);
    }
    void OnTriggerStay(Collider& other) override {
        const Agent* agent = AgentOf(other);
        WaygateManager* keys = WaygateManager::Instance->Get();
        if (!agent || !agent->HasStateAuthority() || !keys || !Groups()) return;
        const bool isLocked = IsEntrance() && !IsOpen();
        if (!isLocked || !IsRaceRunning()) return;
        const bool hadKey = keys->SpendKey(agent->GetPlayerRef());
        if (hadKey) Groups()->Press(GetGroup());
    }

    int _unlockSound = -1;
    TEMPLATE_FIELDS(_unlockSound)
};
REGISTER_COMPONENT(Waygate)

// This trigger teleports what enters the waygate. The waygate's own trigger is wider and only unlocks it, so
// that a runner with a key needn't stop at the bars.
class WaygatePassage final : public PlatformObject {
    void OnTriggerEnter(Collider& other) override { Object().GetInParents<Waygate>()->TryTeleport(other); }
};
REGISTER_COMPONENT(WaygatePassage)

}  // namespace Orvanta
