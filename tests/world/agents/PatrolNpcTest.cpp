/*
 * Lets creatures patrol a small course and checks how they turn, get hurt, die, respawn, attack
 * and sleep. PatrolCourse places one creature through the level's data and keeps a pointer to the
 * host's copy. The tests add ground or move the runner, run ticks and compare the creature's
 * position, health or state. Whatever changes the creature directly goes through OnHost.
 */
#include "agents/npcs/PatrolNpc.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/Text.h"
#include "data/ReplaceTable.h"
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
struct PatrolCourse : Course {
    // The base class must come first: it starts the course with the level that contains the
    // creature, and only then can the host find it.
    explicit PatrolCourse(const NpcLevelPlacementData& creature, int clients = 0)
        : Course(LevelWith(creature), clients),
          npc(OnHost([] { return TestSession::Get<PatrolNpc>(); })) {}

    static UserLevelData LevelWith(const NpcLevelPlacementData& creature) {
        UserLevelData level;
        level.NpcSaves.push_back({{{4, 0}}, creature});
        return level;
    }
    float X() const { return npc->Object().Position().x; }
    // Runs the race and returns the smallest and the largest x of the creature.
    std::pair<float, float> Range(float seconds) {
        // Starts with the present position, so the place where the creature begins counts too.
        std::pair<float, float> range{X(), X()};
        for (int tick = 0; tick < int(seconds * 60); ++tick) {
            RunTicks();
            range = {std::min(range.first, X()), std::max(range.second, X())};
        }
        return range;
    }
    PatrolNpc* const npc;
};

// The creature starts at x = 5 on ground from 2 to 10 and keeps about 0.5 from what it turns at.
// If it detects ledges, it walks between the wall and the edge, from 2.5 to 9.5. Otherwise it
// walks off the edge at 10 and turns at the block at 13, so it reaches 12.5 and never gets back to
// the left of its start.
TEST(PatrolNpc, TurnsAtWallsAndAtLedgesIfItDetectsThem) {
    const struct {
        const char* what;
        bool detectsLedges;
        float left, right;
    } cases[] = {{"detects ledges", true, 2.5f, 9.5f}, {"doesn't detect ledges", false, 5, 12.5f}};
    for (const auto& c : cases) {
        PatrolCourse course({.NpcId = "walker", .FallDetection = c.detectsLedges});
        course.AddGround({1, 0}, {2, 3});   // a wall
        course.AddGround({2, 0}, {10, 2});  // the ground that the creature walks on
        course.AddGround({13, 0}, {14, 3});
        course.OnHost([&] { course.npc->NetworkCC().Teleport({5, 2}); });
        const auto [left, right] = course.Range(8);
        EXPECT_NEAR(left, c.left, 0.3f) << c.what;
        EXPECT_NEAR(right, c.right, 0.3f) << c.what;
    }
}

TEST(PatrolNpc, IsHurtWhenARunnerLandsOnItUnlessItHasThorns) {
    const struct {
        const char* creature;
        bool isHurt;
    } cases[] = {{"walker", true}, {"hopper", true}, {"flutterer", true}, {"brute", false}};
    for (const auto& c : cases) {
        PatrolCourse course({.NpcId = c.creature});
        const float runnerHp = course.Hero().CurrentHp, creatureHp = course.npc->CurrentHp;
        course.RunTicks(30);
        // Aims at where the creature will be in half a second, because the runner needs time to
        // fall.
        course.PutRunner({course.X() + course.npc->Velocity().x * 0.5f, 4});  // above its path
        course.RunTicks(40);
        // In each case exactly one of the two is hurt: the creature if the landing works, the
        // runner if the creature has thorns.
        EXPECT_EQ(course.npc->CurrentHp < creatureHp, c.isHurt) << c.creature;
        EXPECT_EQ(course.Hero().CurrentHp < runnerHp, !c.isHurt) << c.creature;
    }
}

// In a solo run there are no other targets for these effects.
TEST(PatrolNpc, IsHitByHomingEffectsUnlessTheyIgnoreNpcs) {
    const struct {
        const char* what;
        int effect, skill;
        const char* ignoresNpcs;
        bool isHurt;
    } cases[] = {
        {"Ravazo's ghosts", 108012, 10801, "FALSE", true},
        {"Doze's hook", 106011, 10601, "FALSE", true},
        {"a homing missile", 200111, 20011, "FALSE", true},
        {"a homing missile that ignores creatures", 200111, 20011, "TRUE", false},
    };
    for (const auto& c : cases) {
        PatrolCourse course({.NpcId = "walker"});
        const float creatureHp = course.npc->CurrentHp;
        course.OnHost([&] {
            // The table has to be changed before the effect is spawned from it. Setting the value
            // in each case also makes the cases independent of what the table says.
            TuneTable("EffectData", Format("key\tvalue\nignore_npc\t{0}\n", c.ignoresNpcs));
            SpawnEffect(DataManager::EffectData[c.effect], {.Owner = course.Hero().GetPlayerRef(),
                                                               .Root = &course.Hero().Object(),
                                                               .Skill = &DataManager::Skills[c.skill]});
        });
        course.RunTicks(180);
        EXPECT_EQ(course.npc->CurrentHp < creatureHp, c.isHurt) << c.what;
    }
}

TEST(PatrolNpc, DiesAndRespawnsForTheNextRound) {
    PatrolCourse course({.NpcId = "walker"}, 1);
    // This is the client's own copy. The test changes the host's copy and checks here that death
    // and respawn reach the client. The reference is used across the respawn, so the object must
    // stay the same.
    const PatrolNpc& clientsNpc = *course.OnPeer(1, [] { return TestSession::Get<PatrolNpc>(); });
    EXPECT_EQ(std::string(clientsNpc.NpcId), "walker");
    course.RunTicks(60);
    course.OnHost([&] { course.npc->CurrentHp = 0; });
    course.RunTicks(30);
    EXPECT_TRUE(clientsNpc.IsDead());
    course.EnterPhase(GamePhase::RoundResult);
    course.RunTicks(30);
    EXPECT_FALSE(clientsNpc.IsDead());
    // The level has the creature at x = 4, and it stands at 4.5. It must be back there after the
    // 60 ticks of walking before its death.
    EXPECT_NEAR(clientsNpc.Object().Position().x, 4.5f, 0.01f);
    EXPECT_EQ(clientsNpc.CurrentHp, 20);
}

TEST(PatrolNpc, JumpsAndAttacksOnlyIfItsMapEnablesIt) {
    // Tells whether the creature enters the state within 7 s. It gets a new course each time, with
    // high walls on both sides that keep it in reach of the runner.
    const auto enters = [](const char* creature, NpcAIType aiType, NpcStateType state) {
        PatrolCourse course({.NpcId = creature, .AIType = aiType});
        course.AddGround({0, 0}, {1, 9});
        course.AddGround({18, 0}, {19, 9});
        bool hasEntered = false;
        for (int tick = 0; tick < 60 * 7; ++tick) {
            course.RunTicks();
            // Remembers a state that may be over again by the last tick.
            hasEntered |= course.npc->StateType == state;
        }
        return hasEntered;
    };
    EXPECT_TRUE(enters("hopper", NpcAIType::EnableJump, Jump));
    EXPECT_FALSE(enters("hopper", NpcAIType(), Jump));
    EXPECT_TRUE(enters("brute", NpcAIType::EnableAttack, Attack));
    // Being allowed to jump must not allow attacks as well.
    EXPECT_FALSE(enters("brute", NpcAIType::EnableJump, Attack));
}

TEST(PatrolNpc, SleepsWhileNoRunnerIsNear) {
    PatrolCourse course({.NpcId = "walker"});
    // Gives the runner ground to stand on, far to the right of the creature.
    course.AddGround({60, -1}, {90, 0});
    course.PutRunner({80, 0});
    course.RunTicks(2);
    EXPECT_EQ(course.npc->StateType, NotInCameraFov);
    const float sleepingAt = course.X();
    course.RunTicks(60);
    // The position must be exactly the same, as a sleeping creature doesn't move at all. Once the
    // runner is back, it must walk on without any other help.
    EXPECT_EQ(course.X(), sleepingAt);
    course.PutRunner({0, 0});
    course.RunTicks(60);
    EXPECT_GT(course.X(), sleepingAt);
}

}  // namespace
}  // namespace Orvanta
