#include <gtest/gtest.h>

#include "effects/BuffType.h"
#include "match/players/AgentManager.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

TEST(LevelObjects, SpringsThrowWhoeverRunsOverThem) {
    UserLevelData level;
    level.JumpSpringSaves.push_back({{{0, 0}}, 3, 24});
    Course track(level);
    track.Hold(1);
    float highest = 0;
    for (int tick = 0; tick < 90; ++tick) track.Run(), highest = std::max(highest, track.Place().y);
    EXPECT_GT(highest, 4.5f);
    EXPECT_LT(highest, 6.5f);
}

TEST(LevelObjects, PlanksLetRunnersThroughFromBelowAndCarryThem) {
    UserLevelData level;
    level.OneWayPlatformSaves.push_back({{{-8, 2}}, 7, 0});
    Course track(level);
    track.Jump();
    track.RunSeconds(1.5f);
    EXPECT_NEAR(track.Place().y, 3, 0.1f);
}

TEST(LevelObjects, ThornsKill) {
    UserLevelData level;
    level.ModeType = ModeType::FallingSky;  // where nobody wins by being alone
    level.DeathBlockSaves.push_back({{{-2, 0}}});
    Course track(level);
    const PlayerRef player = track.Hero().GetPlayerRef();
    track.Hold(1);
    track.RunSeconds(1.5f);
    track.On(0, [&] { EXPECT_FALSE(AgentManager::Get(player)); });
}

TEST(LevelObjects, ComeBackAfterTheyWereTaken) {
    UserLevelData level;
    level.LifeOrbSaves.push_back({{{-2, 0}}});
    Course track(level);
    track.On(0, [&] { track.Hero().CurrentHp = 10; });
    track.Hold(1);
    track.RunSeconds(1);
    const float healed = track.Hero().CurrentHp;
    EXPECT_GT(healed, 10);
    track.Put({-5, 0});
    track.RunSeconds(1);
    EXPECT_EQ(track.Hero().CurrentHp, healed) << "it is gone";
    track.Hold(0);
    track.RunSeconds(9);
    track.Put({-5, 0});
    track.Hold(1);
    track.RunSeconds(1);
    EXPECT_GT(track.Hero().CurrentHp, healed);
}

TEST(LevelObjects, StandInTheWayOrHelp) {
    const struct {
        const char* what;
        std::function<void(UserLevelData&)> place;
        BuffType buff;
    } cases[] = {
        {"crate",
            [](UserLevelData& level) {
                level.BoxObstacleSaves.push_back({{{-2, 0}}});
            },
            BuffType::Stumble},
        {"burr",
            [](UserLevelData& level) {
                level.DamageBlockSaves.push_back({{{-2, 0}}, 25, 1, 0});
            },
            BuffType::KnockBack},
        {"pad",
            [](UserLevelData& level) {
                level.SmallBoostPadSaves.push_back({{{-2, 0}}, 180});
            },
            BuffType::WindBoost},
    };
    for (const auto& c : cases) {
        UserLevelData level;
        c.place(level);
        Course track(level);
        track.Hold(1);
        bool hasBuff = false;
        for (int tick = 0; tick < 90; ++tick) {
            track.Run();
            hasBuff |= track.On(0, [&] { return track.Hero().HasNetworkBuff(c.buff); });
        }
        EXPECT_TRUE(hasBuff) << c.what;
    }
}

}  // namespace
}  // namespace Orvanta
