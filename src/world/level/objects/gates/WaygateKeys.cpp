/*
 * Gives waygate keys to the runners who touch them, whether the key was placed as a level object
 * or spawned during play. Both kinds hand the touching agent to GiveKeyTo, which adds one to that
 * player's count in WaygateManager. Its result tells them whether the key was taken, so a creature
 * that touches a dropped key leaves it there for a runner.
 */
#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/gates/WaygateManager.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Returns false for creatures, which can't take keys.
static bool GiveKeyTo(const Agent& agent) {
    WaygateManager* keys = WaygateManager::Instance->Get();
    if (!keys || agent.IsNpc()) return false;
    keys->AcquireKey(agent.GetPlayerRef());
    return true;
}

// A key that can be taken once in each round.
class WaygateKey final : public VanishingObject, public IFromInteractionSave<UserWaygateKeySave> {
    void SetUserData(const UserWaygateKeySave&) override {}
    bool ReturnsOnDeath() const override { return false; }
    bool OnTouched(Agent& by) override { return GiveKeyTo(by); }
};
REGISTER_COMPONENT(WaygateKey)

// A key that a creature has dropped.
class WaygateKeyDropObject final : public NetworkBehaviour {
    void OnTriggerStay(Collider& other) override {
        const Agent* agent = other.Object().Get<Agent>();
        // GiveKeyTo returns true even where AcquireKey ignores the call for lack of authority, so
        // other peers must stop here and not treat the key as taken.
        if (!IsSpawned() || !HasStateAuthority()) return;
        if (!agent || !agent->IsSpawned() || agent->IsDead()) return;
        const bool isTaken = GiveKeyTo(*agent);
        if (isTaken) Runner().Despawn(NetObject());
    }
    void Despawned() override { Sounds->Play(_sound, Object().Position(), SameClipPlayType::MultiPlay); }

    int _sound = -1;
    TEMPLATE_FIELDS(_sound)
};
REGISTER_COMPONENT(WaygateKeyDropObject)

}  // namespace Orvanta
