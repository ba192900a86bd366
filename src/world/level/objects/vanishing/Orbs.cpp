#include "simulation/stats/Orbs.h"

#include "data/skills/SkillLevelData.h"
#include "foundations/Parameters.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// An orb that restores the health or the skill gauge of the runner who takes it. The runner must then wait
// before taking another orb of this kind.
template <OrbType Type, class Save>
class Orb : public VanishingObject, public IFromInteractionSave<Save> {
    void SetUserData(const Save&) override {}
    bool OnTouched(Agent& by) override {
        auto* hero = dynamic_cast<OVHeroController*>(&by);
        if (!hero || (_enableGetNotFull && IsFull(Type, *hero))) return false;
        return TakeOrb(Type, *hero, _skillId);
    }
    float RespawnInterval() const override {
        constexpr int skillLevel = 1;
        return GetFloat(DataManager::GetSkillParameters(_skillId, skillLevel), "respawn_interval");
    }
    void OnVanished(PlayerRef taker) override {
        if (OVHeroController* hero = AgentManager::Get(taker)) ShowOrbTaken(Type, *hero, Object().Position());
    }

    int _skillId = 0;
    bool _enableGetNotFull = false;  // runners who are full can't take it
    TEMPLATE_FIELDS(_skillId, _enableGetNotFull)
};

class LifeOrb final : public Orb<OrbType::Life, UserLifeOrbSave> {};
REGISTER_COMPONENT(LifeOrb)

class ManaOrb final : public Orb<OrbType::Mana, UserManaOrbSave> {};
REGISTER_COMPONENT(ManaOrb)

}  // namespace Orvanta
