/*
 * Checks how a block that runners can push falls, lands, slides and stops, both on peer 0 and on
 * clients with slow or lossy connections. BlockCourse adds the block to a level before the course
 * is built and later finds it on a given peer by the cell in which it started. The tests then run
 * the simulation for a while and compare positions. A block's position is one above its start
 * cell, so on the ground it has y = 1.
 */
#include <gtest/gtest.h>

#include "objects/Scenes.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

constexpr Grid Cell{-2, 0};

// The base class builds the course, so the block must be in the level before that. WithBlock is
// static because no member of this struct exists at that time.
struct BlockCourse : Course {
    // Adds a block to the map's other objects, at this height above the ground.
    explicit BlockCourse(
        UserLevelData level = {}, int height = 0, int clients = 0, ConnectionQuality quality = {})
        : Course(WithBlock(std::move(level), height), clients, quality),
          _cell{Cell.X, height} {}

    // The lookup uses the start cell even after the block has moved or fallen. It must run on the
    // given peer, as the loaded scenes differ between peers.
    GameObject& Block(int peer = 0) {
        return *OnPeer(peer, [&] { return LoadedScenes().Get<LevelSpawner>()->GetInteraction(_cell); });
    }
    Vector3 BlockAt(int peer = 0) { return Block(peer).Position(); }

private:
    static UserLevelData WithBlock(UserLevelData level, int height) {
        // Replaces pushing blocks that the given level may have, so the course has exactly one.
        level.PushingBlockSaves = {{{{Cell.X, height}}}};
        return level;
    }

    Vector2Int _cell;
};

TEST(PushingBlocks, FallWhenTheirFloorDisappears) {
    UserLevelData level;
    // The floor fills the columns -2 and -1 in row 4, right below the block in row 5.
    for (int x = Cell.X; x < Cell.X + 2; ++x) level.BlinkingBlockSaves.push_back({{{x, 4}}, 3, 3});
    BlockCourse course(level, 5, 1, {.Delay = 0.1});
    for (const int peer : {0, 1}) EXPECT_EQ(course.BlockAt(peer).y, 6) << "peer " << peer;
    course.RunSeconds(4);
    for (const int peer : {0, 1}) EXPECT_NEAR(course.BlockAt(peer).y, 1, 0.01f) << "peer " << peer;
}

// The blocks begin to fall when the race starts, which clients learn late.
TEST(PushingBlocks, LandWhereTheAuthorityHasThem) {
    constexpr ConnectionQuality connections[] = {{.Delay = 0.05},
        {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.05}, {.Delay = 0.15, .Jitter = 0.05, .Loss = 0.2},
        {.Delay = 0.25, .Jitter = 0.1, .Loss = 0.1}};
    // Four connections and the heights 2, 4, 6 and 8 make 16 courses. On both peers the block must
    // end at y = 1, within 0.01, however late the client learned of the start.
    for (const ConnectionQuality& connection : connections)
        for (int height = 2; height < 9; height += 2) {
            BlockCourse course({}, height, 1, connection);
            course.RunSeconds(2);
            EXPECT_NEAR(course.BlockAt(0).y, 1, 0.01f) << height;
            EXPECT_NEAR(course.BlockAt(1).y, 1, 0.01f) << height << ", delay " << connection.Delay;
        }
}

// A client receives the block's state every second tick and with a delay, but must draw an even movement.
TEST(PushingBlocks, MoveEvenlyOnOtherClients) {
    BlockCourse course({}, 0, 2, {.Delay = 0.05});
    course.HoldDirection(1);
    // Gives the runner time to reach the block and push it at a steady speed before anything is
    // measured.
    course.RunSeconds(1.5f);
    // Reads the model instead of the block itself, because the test is about what is drawn.
    const auto drawnX = [&] { return course.Block(1).Find("Model")->Position().x; };
    for (int tick = 0; tick < 120; ++tick) {
        const float previousX = drawnX();
        course.RunTicks();
        // At 4 units a second, a tick moves the block by 0.067. The tolerance allows steps from
        // about 0.012 to 0.122, so both a tick without movement and a double step of 0.133 fail.
        ASSERT_NEAR(drawnX() - previousX, 4.f / 60, 0.055f) << tick;
    }
}

TEST(PushingBlocks, StopAtRunnersWhoCannotGiveWay) {
    BlockCourse course({}, 0, 1, {.Delay = 0.1});
    course.AddGround({4, 0}, {5, 4});
    const Ref<OVHeroController> other = course.AddIdleRunner({1, 0});
    course.HoldDirection(1);
    course.RunSeconds(5);
    EXPECT_NEAR(other->Object().Position().x, 3.65f, 0.05f);
    EXPECT_NEAR(other->Object().Position().y, 0, 0.05f);
    // The ground begins at x = 4. The idle runner, 0.35 wide to either side, is stopped at 3.65,
    // and the block, which reaches 1 to either side, at 3.65 - 0.35 - 1 = 2.3.
    for (const int peer : {0, 1}) EXPECT_NEAR(course.BlockAt(peer).x, 2.3f, 0.05f) << "peer " << peer;
}

}  // namespace
}  // namespace Orvanta
