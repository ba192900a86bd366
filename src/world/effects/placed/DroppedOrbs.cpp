/*
 * Lets a runner pick up an orb by touching it. OnHit takes the orb for a hero and keeps that
 * player in the replicated _taker, which End reads to show the effects. The orb type is a template
 * argument, so both components share this code.
 */
#include "effects/OVNetworkEffect.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/Orbs.h"

namespace Orvanta {

// An orb that a creature has dropped. The first runner who needs it takes it.
template <OrbType Type>
class DroppedOrb : public OVNetworkEffect {
    bool OnHit(Agent& target) override {
        auto* hero = dynamic_cast<OVHeroController*>(&target);
        // TakeOrb comes last, so a hero who is full never reaches it.
        if (!hero || IsFull(Type, *hero) || !TakeOrb(Type, *hero, _skillId)) return false;
        _taker = hero->GetPlayerRef();
        Finish(OVEffectState::Hit);
        return true;
    }
    void End() override {
        OVHeroController* hero = AgentManager::Get(_taker);
        if (!hero) return;
        ShowEndEffect();
        ShowOrbTaken(Type, *hero, Object().Position());
    }

    Replicated<PlayerRef> _taker{this, "_taker"};
    int _skillId = 0;
    TEMPLATE_FIELDS(_skillId)
};

class DropLifeOrb final : public DroppedOrb<OrbType::Life> {};
REGISTER_COMPONENT(DropLifeOrb)

class DropManaOrb final : public DroppedOrb<OrbType::Mana> {};
REGISTER_COMPONENT(DropManaOrb)

}  // namespace Orvanta
