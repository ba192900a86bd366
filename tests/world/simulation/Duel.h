#pragma once

#include "data/buffs/BuffData.h"
#include "simulation/Track.h"

namespace Orvanta {

// Two runners on flat ground: Hero() is the player's, and Other() hits him. The test defines the buffs.
//
//     Duel duel({{.ID = 1, .Type = BuffType::Stun, .IsBlockInput = true}});
//     duel.Hit(10, {1});
//     duel.RunTicks(60);
//     EXPECT_EQ(duel.Hero().CurrentHp, 90);
class Duel : public Track {
public:
    enum class Buffs { OfTheGame };
    explicit Duel(Buffs, int clients = 0, ConnectionQuality quality = {});
    explicit Duel(std::vector<BuffData> buffs, std::vector<BuffStatData> stats = {}, int clients = 0,
        ConnectionQuality quality = {});

    // Replaces one of the game's tables on all peers.
    void ReplaceTable(std::string_view name, std::string_view text);

    // Other() hits Hero() with buffs that last this many seconds.
    void Hit(float damage, const std::vector<int>& buffs = {}, float seconds = 1, int layer = 0);
    // Hero() gives himself a buff.
    void GiveBuff(int buff, float seconds = 1) { ApplyEffects({buff}, seconds, Hero(), Hero()); }
    // The owner hits the target, or only gives it buffs if there is no damage.
    void ApplyEffects(const std::vector<int>& buffs, float seconds, const Agent& owner, Agent& target,
        float damage = 0, int layer = 0);

    OVHeroController& Other() const { return *_other; }
    // Returns the effect of a buff that Hero() has, or null.
    BaseStatusEffect* FindStatusEffect(int buff) { return Hero().GetStatusEffect(buff); }
    void SetHp(float hp);

    // The skill and the position of the next hits. The skill's parameters are in the table SkillsLevelData.
    int SkillId = 0;
    Vector3 HitPosition{-1, 0};

private:
    void InstallBuffs();
    void Begin();

    const std::vector<BuffData> _buffs;
    const std::vector<BuffStatData> _stats;
    Ref<OVHeroController> _other;
};

}  // namespace Orvanta
