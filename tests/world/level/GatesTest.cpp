/*
 * Checks that teleports and waygates move runners, projectiles and pushed blocks to the right
 * place, also over connections with delay and loss. Most tests build a small level, run it tick by
 * tick in a Course and recognize a passage by a position that can't be reached on foot. Where
 * there is a client, peer 0 is the host and peer 1 is the client, and many checks compare what
 * both see. Waygates also need a key, so their tests follow it from pickup to use.
 */
#include <gtest/gtest.h>

#include "agents/npcs/PatrolNpc.h"
#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/SpawnEffect.h"
#include "level/objects/moving/PushingBlock.h"
#include "network/NetworkObject.h"
#include "objects/Scenes.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

constexpr ConnectionQuality SlowConnection{.Delay = 0.05},
    BadConnection{.Delay = 0.1, .Jitter = 0.02, .Loss = 0.05};

// Returns a level with a teleport from (0, 0) to (10, 12). A runner who arrives falls to the ground.
UserLevelData LevelWithTeleport() {
    UserLevelData level;
    level.TeleportAreaSaves = {{{{0, 0}}}, {{{10, 12}}}};
    level.TeleportAreaConnections = {{{0, 0}, {10, 12}}};
    return level;
}

// Returns a level with a waygate, which needs a key, from (0, 0) to (10, 12).
UserLevelData LevelWithWaygate() {
    UserLevelData level;
    level.WaygateSaves = {{{{0, 0}}}, {{{10, 12}}}};
    level.WaygateConnections = {{{0, 0}, {10, 12}}};
    return level;
}

// Returns whether a runner who runs into the gate at (0, 0) arrives at its destination.
bool GetsThrough(Course& course) {
    course.PutRunner({-3, 0});
    course.HoldDirection(1);
    // The destination is 12 cells up and the runner falls from there, so the greatest height is
    // kept rather than the last one.
    float highest = 0;
    for (int tick = 0; tick < 40; ++tick) {
        course.RunTicks();
        highest = std::max(highest, course.Place().y);
    }
    // Without this, the runner would run on during the caller's next ticks.
    course.HoldDirection(0);
    return highest > 10;
}

TEST(Teleports, MoveAClientsRunnerWithoutPullingHimBack) {
    Course course(LevelWithTeleport(), 1, SlowConnection);
    course.HoldDirection(1);
    bool hasArrived = false;
    for (int tick = 0; tick < 90; ++tick) {
        course.RunTicks();
        // Once the client has seen the runner arrive, he must stay there. An outdated position
        // from the host would put him back near x = 0. As hasArrived is set after this check, the
        // check applies from the next tick on.
        ASSERT_TRUE(!hasArrived || course.Place(1).x > 9) << "tick " << tick;
        hasArrived |= course.Place(1).y > 10;
    }
    EXPECT_TRUE(hasArrived);
    // The peers see a running runner at slightly different times, hence the wide tolerance.
    EXPECT_NEAR(course.Place(0).x, course.Place(1).x, 2);
}

TEST(Teleports, LetRunnersLeaveTheirDestination) {
    // In the ring, the runner goes from 0 to 5, walks to 10, which takes him to 0, walks to 5,
    // which takes him to 10, and leaves to the right: three teleports. On the way back, the gate
    // at 10 takes him to 0, and he leaves to the left after one.
    const struct {
        const char* what;
        std::vector<Grid> gates;  // each leads to the next, and the last to the first
        bool areLocked;
        int teleports, teleportsBack;  // teleports on the runner's way to the right, and back to the left
    } cases[] = {
        {"a door that works both ways", {{0, 0}, {10, 0}}, false, 1, 1},
        {"a ring of three", {{0, 0}, {5, 0}, {10, 0}}, false, 3, 1},
        {"waygates", {{0, 0}, {10, 0}}, true, 1, 1},
    };
    for (const auto& c : cases) {
        UserLevelData level;
        for (size_t i = 0; i < c.gates.size(); ++i) {
            const Grid from = c.gates[i], to = c.gates[(i + 1) % c.gates.size()];
            if (c.areLocked) {
                level.WaygateSaves.push_back({{from}});
                level.WaygateConnections.push_back({from, to});
                // Puts one key per gate into the cells -4 and -5, so the runner has them all
                // before he reaches the first gate.
                level.WaygateKeySaves.push_back({{{-4 - int(i), 0}}});
            } else {
                level.TeleportAreaSaves.push_back({{from}});
                level.TeleportAreaConnections.push_back({from, to});
            }
        }
        Course course(level, 1, BadConnection);
        // Returns how often the runner was teleported, as the host and the client saw it.
        const auto countTeleports = [&](float goal) {
            std::array<int, 2> teleports{};
            const float direction = goal > course.Place(1).x ? 1 : -1;
            course.HoldDirection(direction);
            // Multiplying by the direction makes the remaining distance positive both ways: from
            // 13 to -3 it is -16 * -1 = 16. The loop gives up after six seconds.
            for (int tick = 0; tick < 60 * 6 && (goal - course.Place(0).x) * direction > 0; ++tick) {
                // The gates are at least 5 apart, while running covers only a fraction of a unit
                // per tick, so a step of more than 2 must be a teleport.
                const std::array previousX{course.Place(0).x, course.Place(1).x};
                course.RunTicks();
                for (const int peer : {0, 1})
                    teleports[size_t(peer)] += std::abs(course.Place(peer).x - previousX[size_t(peer)]) > 2;
            }
            EXPECT_NEAR(course.Place(0).x, goal, 0.5f) << c.what;
            return teleports;
        };
        EXPECT_EQ(countTeleports(13), (std::array{c.teleports, c.teleports})) << c.what;
        EXPECT_EQ(countTeleports(-3), (std::array{c.teleportsBack, c.teleportsBack}))
            << c.what << ", and back";
    }
}

TEST(Teleports, MoveProjectiles) {
    constexpr int rocket = 20012;
    Course course(LevelWithTeleport());
    const NetworkObject* effect = course.OnHost([&] {
        const SkillData& skill = DataManager::Skills[rocket];
        return SpawnEffect(DataManager::EffectData[skill.EffectIds[0]],
            {.Owner = course.Hero().GetPlayerRef(), .Root = &course.Hero().Object(), .Skill = &skill});
    });
    // The projectile can disappear while it flies, so the reference is tested before each use.
    const Ref<GameObject> flying = &effect->Object();
    // Stops as soon as the projectile is above 10, which means that it has come out at (10, 12).
    for (int tick = 0; tick < 60 && flying && flying->Position().y < 10; ++tick) course.RunTicks();
    ASSERT_TRUE(flying);
    EXPECT_GT(flying->Position().x, 9);
}

TEST(Teleports, MoveBlocksThatArePushedIn) {
    UserLevelData level = LevelWithTeleport();
    level.PushingBlockSaves = {{{{-4, 0}}}};
    Course course(level, 1, SlowConnection);
    // A ledge with its top at y = 10, which catches the block below the destination. The block is
    // 2 high, so its center comes to rest at 11.
    course.AddGround({5, 9}, {15, 10});
    course.PutRunner({-6, 0});
    course.HoldDirection(1);
    course.RunSeconds(2.5f);
    for (const int peer : {0, 1}) {
        const Vector3 block = course.OnPeer(
            peer, [] { return LoadedScenes().Active().GetAll<PushingBlock>().front()->Object().Position(); });
        // The center of the destination's cell, 10 + 0.5.
        EXPECT_NEAR(block.x, 10.5f, 0.1f) << "peer " << peer;
        EXPECT_NEAR(block.y, 11, 0.1f) << "peer " << peer;
    }
}

TEST(Teleports, PutBlocksBesideTheWallNotIntoIt) {
    UserLevelData level = LevelWithTeleport();
    level.PushingBlockSaves = {{{{-4, 0}}}};
    Course course(level);
    course.AddGround({5, 9}, {15, 10});
    // A wall up to x = 10. A block 2 wide that is centered at 10.5 would reach to 9.5, half a unit
    // into this wall, so it has to end up at 11.
    course.AddGround({5, 10}, {10, 20});
    course.PutRunner({-6, 0});
    course.HoldDirection(1);
    course.RunSeconds(2.5f);
    const Vector3 block = course.OnHost(
        [] { return LoadedScenes().Active().GetAll<PushingBlock>().front()->Object().Position(); });
    EXPECT_NEAR(block.x, 11, 0.15f);
    EXPECT_NEAR(block.y, 11, 0.1f);
}

TEST(Teleports, PutTheSecondBlockOnTheFirst) {
    UserLevelData level;
    level.TeleportAreaSaves = {{{{0, 0}}}, {{{10, 0}}}};
    level.TeleportAreaConnections = {{{0, 0}, {10, 0}}};
    level.PushingBlockSaves = {{{{-4, 0}}}, {{{-10, 0}}}};
    Course course(level);
    const auto findBlocks = [&] {
        return course.OnHost([] { return LoadedScenes().Active().GetAll<PushingBlock>(); });
    };
    // The index counts on GetAll returning the blocks in the order of PushingBlockSaves. The
    // runner starts 2 to the left of the block that he is to push.
    for (const size_t block : {0, 1}) {
        course.PutRunner({block ? -12.f : -6.f, 0});
        course.HoldDirection(1);
        // Waits until the block is beyond x = 5, which it reaches through the teleport, for at
        // most five seconds.
        for (int tick = 0; tick < 300 && findBlocks()[block]->Object().Position().x < 5; ++tick)
            course.RunTicks();
        course.HoldDirection(0);
        course.RunTicks(10);
        // The first block rests on the ground with its center at 1, and the second one lies 2
        // higher.
        EXPECT_NEAR(findBlocks()[block]->Object().Position().y, block ? 3 : 1, 0.05f);
    }
}

TEST(Waygates, StayOpenAfterAKeyUntilTheLevelIsReset) {
    UserLevelData level = LevelWithWaygate();
    level.WaygateKeySaves = {{{{-12, 0}}}};
    Course course(level, 1, SlowConnection);
    const PlayerRef player = course.Hero().GetPlayerRef();
    const auto keys = [&](int peer) {
        return course.OnPeer(peer, [&] { return (*WaygateManager::Instance)->KeysOf(player); });
    };
    EXPECT_FALSE(GetsThrough(course));
    // The center of the key's cell, so the runner picks it up without having to move.
    course.PutRunner({-11.5f, 0});
    course.RunSeconds(0.5f);
    EXPECT_EQ(keys(0), 1);
    EXPECT_EQ(keys(1), 1);
    EXPECT_TRUE(GetsThrough(course));
    // Gives the client time to learn over the slow connection that the key has been used.
    course.RunTicks(20);
    EXPECT_EQ(keys(1), 0);
    // He has no key left by now, so only a gate that stayed open lets him through.
    EXPECT_TRUE(GetsThrough(course)) << "expected the gate to stay open";

    // This event resets the level for the player: the gate closes, and the key returns to its
    // cell.
    course.OnHost([&] { PlatformObjectEvent::Trigger(PlatformObjectEvent::E::AllDead, player); });
    course.RunSeconds(0.5f);
    EXPECT_FALSE(GetsThrough(course));
    course.PutRunner({-11.5f, 0});
    course.RunSeconds(0.5f);
    EXPECT_EQ(keys(0), 1) << "expected the key to be back";
}

TEST(Waygates, OpenForAKeyThatACreatureHasDropped) {
    UserLevelData level = LevelWithWaygate();
    level.NpcSaves = {{{{-12, 0}}, NpcLevelPlacementData{.NpcId = "walker", .HasWaygateKey = true}}};
    Course course(level, 1);
    // Looks at the creature on the client, so the host's changes must have arrived there to be
    // seen.
    const auto showsKey = [&] {
        return course.OnPeer(1,
            [] { return TestSession::Get<PatrolNpc>()->Object().Find("InterpolationRoot/Key")->Active(); });
    };
    EXPECT_TRUE(showsKey());
    // Remembers where the creature died, because the runner has to go there for the key.
    const Vector3 place = course.OnHost([] {
        PatrolNpc* creature = TestSession::Get<PatrolNpc>();
        creature->OnDead();
        return creature->Object().Position();
    });
    course.RunTicks(20);
    EXPECT_FALSE(showsKey());
    // The creature's death alone must not open the gate; somebody has to pick up the key.
    EXPECT_FALSE(GetsThrough(course));
    course.PutRunner(place);
    course.RunSeconds(0.2f);
    EXPECT_TRUE(GetsThrough(course));
}

}  // namespace
}  // namespace Orvanta
