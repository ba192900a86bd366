#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/hud/HudEvents.h"
#include "match/players/PlayerManager.h"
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
        if (player && player == PlayerManager::Local()) SuperCoinEvent::Trigger(player->SuperCoin);
    }
};
REGISTER_COMPONENT(SuperCoin)

}  // namespace Orvanta
