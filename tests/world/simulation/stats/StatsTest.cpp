/*
 * Checks how stats combine a base value with buffs, first on a bare StatsStorage and then on a
 * running track. There, buff events triggered on the host change the player's stats, and the new
 * speed is read back from the runner's movement.
 */
#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/buffs/BuffData.h"
#include "simulation/Track.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {
namespace {

TEST(Stats, AreTheSumOfTheirBaseAndTheirBuffs) {
    using enum StatType;
    StatsStorage stats;
    // A stat that was never set reads as 0.
    EXPECT_EQ(stats.GetValue(MaxSpeed), 0);
    stats.SetValue(MaxSpeed, 0.1f);
    stats.AddBuffStat(MaxSpeed, 0.2f);
    EXPECT_EQ(stats.GetValue(MaxSpeed), 0.3f);

    stats.SetValue(MaxHp, 10);
    stats.AddBuffStat(MaxHp, 2);
    stats.AddValue(MaxHp, 1);  // adds to the buffed value of 12, so the buff counts twice
    EXPECT_EQ(stats.GetValue(MaxHp), 15);
    // AddValue stored 13 as the new base, so removing the buff leaves 13 and not 11.
    stats.RemoveBuffStat(MaxHp, 2);
    EXPECT_EQ(stats.GetValue(MaxHp), 13);

    // Values are clamped to the range. In the last case the bounds cross, and the lower one wins:
    // 5 becomes 4, not 3.
    const struct {
        float value, smallest, largest, expected;
    } cases[] = {{5, 0, 3, 3}, {-1, 0, 3, 0}, {5, 4, 3, 4}};
    for (const auto& c : cases) {
        stats.SetValue(SkillGauge, c.value, c.smallest, c.largest);
        EXPECT_EQ(stats.GetValue(SkillGauge), c.expected);
    }
}

// Returns some buff of the game's tables that changes a runner's speed.
const BuffData& SpeedBuff() {
    for (const auto& [id, buff] : DataManager::Buffs)
        for (const int stat : buff.BuffStatIDs)
            if (DataManager::BuffStats[stat].Type == StatType::GroundMaxSpeed) return buff;
    // Throwing makes the test fail clearly if the tables hold no such buff, as there would be no
    // entry to return a reference to.
    throw std::logic_error("no buff changes the speed");
}

TEST(Stats, FollowBuffsOnTheAuthorityAndReachTheMovement) {
    using enum StatType;
    Track track;
    track.AddGround({-10, -1}, {10, 0});
    track.SpawnRunner({0, 0});
    track.OnHost([&] {
        const PlayerRef player = track.Hero().GetPlayerRef();
        const int buff = SpeedBuff().ID;
        const float normalSpeed = track.Mover().GroundMaxSpeed;
        const auto speedAfter = [&](BuffEvent::BuffEventTypes type, PlayerRef target) {
            BuffEvent::Trigger(type, target, buff);
            return track.Mover().GroundMaxSpeed;
        };
        // A buff for another player must leave this runner's speed alone.
        EXPECT_EQ(speedAfter(BuffEvent::BuffEventTypes::Add, PlayerRef::FromId(9)), normalSpeed);
        const float buffed = speedAfter(BuffEvent::BuffEventTypes::Add, player);
        EXPECT_NE(buffed, normalSpeed);
        EXPECT_EQ(speedAfter(BuffEvent::BuffEventTypes::Add, player), buffed);  // a buff counts only once
        // One removal is enough after two additions, since the second had no effect.
        EXPECT_EQ(speedAfter(BuffEvent::BuffEventTypes::Remove, player), normalSpeed);
        // A player without stats gives 0 instead of an error.
        EXPECT_EQ(StatsManager::GetStat(PlayerRef::FromId(9), GroundMaxSpeed), 0);
    });
}

}  // namespace
}  // namespace Orvanta
