#include "agents/npcs/PatrolNpc.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/Text.h"
#include "data/OtherTables.h"
#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/OVNetworkEffect.h"
#include "effects/SpawnEffect.h"
#include "network/NetworkObject.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

using enum NpcStateType;

// A course with a creature on the right of the runner.
struct Meeting : Course {
    explicit Meeting(const NpcLevelPlacementData& creature, int clients = 0)
        : Course(LevelWith(creature), clients),
          npc(On(0, [] { return TestSession::Get<PatrolNpc>(); })) {}

    static UserLevelData LevelWith(const NpcLevelPlacementData& creature) {
        UserLevelData level;
        level.NpcSaves.push_back({{{4, 0}}, creature});
        return level;
    }
    float X() const { return npc->Object().Position().x; }
    // Runs the race and returns the smallest and the largest x of the creature.
    std::pair<float, float> Range(float seconds) {
        std::pair<float, float> range{X(), X()};
        for (int tick = 0; tick < int(seconds * 60); ++tick) {
            Run();
            range = {std::min(range.first, X()), std::max(range.second, X())};
        }
        return range;
    }
    PatrolNpc* const npc;
};

TEST(PatrolNpc, TurnsAtWallsAndAtLedgesThatItMinds) {
    const struct {
        const char* what;
        bool minds;
        float left, right;
    } cases[] = {{"minds ledges", true, 2.5f, 9.5f}, {"falls", false, 5, 12.5f}};
    for (const auto& c : cases) {
        Meeting meeting({.NpcId = "walker", .FallDetection = c.minds});
        meeting.Box({1, 0}, {2, 3});   // a wall
        meeting.Box({2, 0}, {10, 2});  // the ground that the creature walks on
        meeting.Box({13, 0}, {14, 3});
        meeting.On(0, [&] { meeting.npc->NetworkCC().Teleport({5, 2}); });
        const auto [left, right] = meeting.Range(8);
        EXPECT_NEAR(left, c.left, 0.3f) << c.what;
        EXPECT_NEAR(right, c.right, 0.3f) << c.what;
    }
}

TEST(PatrolNpc, IsHurtByWhoLandsOnItUnlessItHasThorns) {
    const struct {
        const char* creature;
        bool isHurt;
    } cases[] = {{"walker", true}, {"hopper", true}, {"flutterer", true}, {"brute", false}};
    for (const auto& c : cases) {
        Meeting meeting({.NpcId = c.creature});
        const float hp = meeting.Hero().CurrentHp, life = meeting.npc->CurrentHp;
        meeting.Run(30);
        meeting.Put({meeting.X() + meeting.npc->Velocity().x * 0.5f, 4});  // above its path
        meeting.Run(40);
        EXPECT_EQ(meeting.npc->CurrentHp < life, c.isHurt) << c.creature;
        EXPECT_EQ(meeting.Hero().CurrentHp < hp, !c.isHurt) << c.creature;
    }
}

// In a solo run there are no other targets for these effects.
TEST(PatrolNpc, IsHitByWhatPicksItsTargetUnlessTheTableSparesIt) {
    const struct {
        const char* what;
        int effect, skill;
        const char* ignoresNpcs;
        bool isHurt;
    } cases[] = {
        {"Ravazo's ghosts", 108012, 10801, "FALSE", true},
        {"Doze's hook", 106011, 10601, "FALSE", true},
        {"a homing missile", 200111, 20011, "FALSE", true},
        {"one for runners only, and its explosion", 200111, 20011, "TRUE", false},
    };
    for (const auto& c : cases) {
        Meeting meeting({.NpcId = "walker"});
        const float life = meeting.npc->CurrentHp;
        meeting.On(0, [&] {
            TuneTable("EffectData", Format("key\tvalue\nignore_npc\t{0}\n", c.ignoresNpcs));
            SpawnEffect(DataManager::EffectData[c.effect], {.Owner = meeting.Hero().GetPlayerRef(),
                                                               .Root = &meeting.Hero().Object(),
                                                               .Skill = &DataManager::Skills[c.skill]});
        });
        meeting.Run(180);
        EXPECT_EQ(meeting.npc->CurrentHp < life, c.isHurt) << c.what;
    }
}

TEST(PatrolNpc, DiesAndComesBackWithTheNextRound) {
    Meeting meeting({.NpcId = "walker"}, 1);
    const PatrolNpc& seen = *meeting.On(1, [] { return TestSession::Get<PatrolNpc>(); });
    EXPECT_EQ(std::string(seen.NpcId), "walker");
    meeting.Run(60);
    meeting.On(0, [&] { meeting.npc->CurrentHp = 0; });
    meeting.Run(30);
    EXPECT_TRUE(seen.IsDead());
    meeting.Enter(GamePhase::RoundResult);
    meeting.Run(30);
    EXPECT_FALSE(seen.IsDead());
    EXPECT_NEAR(seen.Object().Position().x, 4.5f, 0.01f);
    EXPECT_EQ(seen.CurrentHp, 20);
}

TEST(PatrolNpc, JumpsAndAttacksIfItsMapWantsIt) {
    const auto does = [](const char* creature, int what, NpcStateType state) {
        Meeting meeting({.NpcId = creature, .AIType = NpcAIType(what)});
        meeting.Box({0, 0}, {1, 9});
        meeting.Box({18, 0}, {19, 9});
        bool did = false;
        for (int tick = 0; tick < 60 * 7; ++tick) meeting.Run(), did |= meeting.npc->StateType == state;
        return did;
    };
    EXPECT_TRUE(does("hopper", 4, Jump));
    EXPECT_FALSE(does("hopper", 0, Jump));
    EXPECT_TRUE(does("brute", 8, Attack));
    EXPECT_FALSE(does("brute", 4, Attack));
}

TEST(PatrolNpc, SleepsWhereNobodySeesIt) {
    Meeting meeting({.NpcId = "walker"});
    meeting.Box({60, -1}, {90, 0});
    meeting.Put({80, 0});
    meeting.Run(2);
    EXPECT_EQ(meeting.npc->StateType, NotInCameraFov);
    const float there = meeting.X();
    meeting.Run(60);
    EXPECT_EQ(meeting.X(), there);
    meeting.Put({0, 0});
    meeting.Run(60);
    EXPECT_GT(meeting.X(), there);
}

}  // namespace
}  // namespace Orvanta
