#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A coin that is counted for the player who finds it. It can be taken once in each round. A taken coin rises,
// waits, and then flies to the player's portrait on the screen.
class SuperCoin final : public VanishingObject, public IFromInteractionSave<UserSuperCoinSave> {
    void SetUserData(const UserSuperCoinSave&) override {}
    bool ReturnsOnDeath() const override { return false; }
    bool OnTouched(Agent& by) override {
        Participant* player = PlayerManager::Get(by.GetPlayerRef());
        if (player) player->SuperCoin += 1;
        return player;
    }
    void OnVanished(PlayerRef taker) override {
        Object().Find("Model")->Get<Visual>()->Set("yOffset", _yOffset);
        const Participant* player = PlayerManager::Get(taker);
        if (player && player == PlayerManager::Local()) SuperCoinEvent::Trigger(player->SuperCoin);
    }
    void OnHidden(PlayerRef taker) override {
        OrbAcquireEffectUIEvent::Trigger(OrbAcquireEffectUIEvent::E::SuperCoinFound, taker,
            Object().Position() + Vector3::Up() * _yOffset, _flightDuration);
    }

    float _yOffset = 1;         // how high it rises
    float _flightDuration = 2;  // seconds, to the player's portrait
    TEMPLATE_FIELDS(_yOffset, _flightDuration)
};
REGISTER_COMPONENT(SuperCoin)

}  // namespace Orvanta
