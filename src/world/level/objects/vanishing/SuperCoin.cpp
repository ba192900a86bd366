#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// There is one for each round, and its finder keeps it.
class SuperCoin final : public VanishingObject, public IFromInteractionSave<UserSuperCoinSave> {
    void SetUserData(const UserSuperCoinSave&) override {}
    bool ReturnsWithTheDead() const override { return false; }
    bool OnTouched(Agent& by) override {
        Participant* player = PlayerManager::Get(by.GetPlayerRef());
        if (player) player->SuperCoin += 1;
        return player;
    }
    void OnVanished(PlayerRef by) override {
        const Participant* player = PlayerManager::Get(by);
        if (!player || player != PlayerManager::Local()) return;
        SuperCoinEvent::Trigger(player->SuperCoin);
        OrbAcquireEffectUIEvent::Trigger(
            OrbAcquireEffectUIEvent::E::SuperCoinFound, Object().Position() + Vector3::Up(), 1);
    }
};
REGISTER_COMPONENT(SuperCoin)

}  // namespace Orvanta
