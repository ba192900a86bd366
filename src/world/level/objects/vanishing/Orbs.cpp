#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/OrbAcquireDelayTimer.h"

namespace Orvanta {

// Restores something of whoever takes it. A while has to pass until he can take another of the same kind.
class Orb : public VanishingObject {
protected:
    virtual void Restore(OVHeroController& hero, const Json& parameters) = 0;
    virtual void ShowOn(OVHeroController& hero) = 0;       // on all peers
    virtual OrbAcquireEffectUIEvent::E Shown() const = 0;  // to his own player

private:
    bool OnTouched(Agent& by) override {
        auto* hero = dynamic_cast<OVHeroController*>(&by);
        OrbAcquireDelayTimer* delay = hero ? hero->GetOrbAcquireDelayTimer() : nullptr;
        if (!delay || !delay->IsOrbAcquirable(_skillId)) return false;
        const Json& parameters = DataManager::GetSkillParameters(_skillId, 1);
        delay->StartDelayTimer(_skillId, GetFloat(parameters, "acquire_delay"));
        Restore(*hero, parameters);
        return true;
    }
    void OnVanished(PlayerRef by) override {
        OVHeroController* hero = AgentManager::Get(by);
        if (!hero) return;
        ShowOn(*hero);
        if (hero->IsLocal()) OrbAcquireEffectUIEvent::Trigger(Shown(), Object().Position(), 0.5f);
    }

    int _skillId = 0;
    TEMPLATE_FIELDS(_skillId)
};

class LifeOrb final : public Orb, public IFromInteractionSave<UserLifeOrbSave> {
    void SetUserData(const UserLifeOrbSave&) override {}
    void Restore(OVHeroController& hero, const Json& parameters) override {
        hero.RecoveryHp(GetFloat(parameters, "life_recovery_gauge"));
    }
    void ShowOn(OVHeroController& hero) override { hero.LifeOrbAcquisitionEffect(); }
    OrbAcquireEffectUIEvent::E Shown() const override {
        return OrbAcquireEffectUIEvent::E::LifeGaugeRecovered;
    }
};
REGISTER_COMPONENT(LifeOrb)

class ManaOrb final : public Orb, public IFromInteractionSave<UserManaOrbSave> {
    void SetUserData(const UserManaOrbSave&) override {}
    void Restore(OVHeroController& hero, const Json& parameters) override {
        SkillManager::RecoveryGauge(
            hero.GetPlayerRef(), hero.DataID, GetFloat(parameters, "skill_recovery_gauge"));
    }
    void ShowOn(OVHeroController& hero) override { hero.ManaOrbAcquisitionEffect(); }
    OrbAcquireEffectUIEvent::E Shown() const override {
        return OrbAcquireEffectUIEvent::E::SkillGaugeRecovered;
    }
};
REGISTER_COMPONENT(ManaOrb)

}  // namespace Orvanta
