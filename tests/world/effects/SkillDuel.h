#pragma once

#include <set>

#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/OVNetworkEffect.h"
#include "effects/SpawnEffect.h"
#include "simulation/Duel.h"

namespace Orvanta {

// Two runners on flat ground, with the game's own buffs. Hero() uses items and skills on Other().
class SkillDuel : public Duel {
public:
    explicit SkillDuel(float distance, int clients = 0, ConnectionQuality quality = {})
        : Duel(Buffs::OfTheGame, clients, quality) {
        OnHost([&] { Other().NetworkCC().Teleport({distance, 0}); });
    }
    // Spawns the effects of an item or a skill that Hero() uses.
    void UseSkill(int skillId) {
        OnHost([&] {
            const SkillData& skill = DataManager::Skills[skillId];
            for (const int id : skill.EffectIds)
                SpawnEffect(DataManager::EffectData[id], {.Owner = Hero().GetPlayerRef(),
                                                             .Root = &Hero().Object(),
                                                             .Skill = &skill,
                                                             .ItemId = skillId});
        });
    }
    // Runs until no effect is left or the time is over, and records the buffs that both runners have
    // meanwhile.
    void RunUntilEffectsEnd(float seconds) {
        for (int tick = 0; tick < seconds * 60 && (tick == 0 || HasEffect()); ++tick) {
            RunTicks();
            OnHost([&] {
                for (const auto& [id, buff] : DataManager::Buffs) {
                    if (Hero().HasStatusEffect(id)) HeroBuffs.insert(id);
                    if (Other().HasStatusEffect(id)) OtherBuffs.insert(id);
                }
            });
        }
    }
    bool HasEffect() {
        return OnHost([] { return TestSession::Get<OVNetworkEffect>(); });
    }
    std::set<int> HeroBuffs, OtherBuffs;  // ids of the buffs that Hero() and Other() have had
};

}  // namespace Orvanta
