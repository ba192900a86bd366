/*
 * Fuzzes the physics of moving objects: random lifts and blocks fill a walled room, and a runner
 * moves and jumps at random among them. RandomLevel creates the objects, ClosedRoom builds the
 * walls around them and adds the runners, and the test checks after each tick that nobody has been
 * pushed out. One generator per seed supplies both the level and the input, so a reported seed
 * repeats the whole run.
 */
#include <gtest/gtest.h>

#include <random>
#include <set>

#include "objects/Scenes.h"
#include "support/FuzzTime.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

// Creates a random level of lifts and blocks, which can move into each other, into the walls and through the
// floor.
class RandomLevel {
public:
    explicit RandomLevel(std::mt19937& random) : _random(random) {
        Level.ThemeID = 1;
        for (int i = 0; i < 4; ++i) AddLift();
        for (int i = 0; i < 3; ++i) {
            Place(Level.PushingBlockSaves, {});
            Place(Level.DonutBlockSaves, {{}, 0.5f});
            Place(Level.BlinkingBlockSaves, {{}, 2, 2});
            Place(Level.BlinkingBlockSaves, {{}, 1, 3});
        }
    }
    UserLevelData Level;

private:
    // Includes both ends: RandomInt(0, 2) takes the remainder by 3 and gives 0, 1 or 2.
    int RandomInt(int from, int to) { return from + int(_random() % uint32_t(to - from + 1)); }
    bool Reserve(Grid cell) { return _reserved.emplace(cell.X, cell.Y).second; }

    template <class Save>
    void Place(std::vector<Save>& list, Save save) {
        // Tries cells until one is free. There are 18 by 5 cells, and at most 20 get reserved, so
        // the loop ends. Rows 0 and 1 stay empty for the runners.
        do save.Grid = {RandomInt(-9, 8), RandomInt(2, 6)};
        while (!Reserve(save.Grid));
        list.push_back(save);
    }
    void AddLift() {
        const Grid from{RandomInt(-9, 9), RandomInt(0, 7)}, to{RandomInt(-9, 9), RandomInt(0, 7)};
        const Grid middle{(from.X + to.X) / 2, (from.Y + to.Y) / 2};
        // Skips lifts that would start in the runners' rows, and rails too short to have a middle
        // of their own: from (3, 4) to (4, 4), the middle is (3, 4) again. A skipped lift may
        // leave its first cell reserved, which does no harm.
        if (middle.Y < 2 || from == middle || !Reserve(from) || !Reserve(middle)) return;
        Level.InteractionRailSaves.push_back({{from}, to, InteractionRailMode(RandomInt(0, 2))});
        Level.MovingPlatformSaves.push_back({{middle}, RandomInt(1, 9)});
        Level.RailConnections.push_back({middle, RailObjectMode::Normal, _random() % 4 == 0});
    }

    std::mt19937& _random;
    std::set<std::pair<int, int>> _reserved;
};

// Two runners in a closed room of 20 by 8 cells.
struct ClosedRoom : RaceTrack {
    explicit ClosedRoom(const UserLevelData& level) : RaceTrack(level, 1, {.Delay = 0.1}) {
        // Fills each cell whose center is outside the room, which makes walls, floor and ceiling
        // three cells thick.
        for (int x = -13; x < 13; ++x)
            for (int y = -3; y < 11; ++y)
                if (!IsInside({float(x) + 0.5f, float(y) + 0.5f}))
                    AddGround({float(x), float(y)}, {float(x + 1), float(y + 1)});
        SpawnRunner({-5, 0});
        Other = AddIdleRunner({1, 0});
        EnterPhase(GamePhase::Running);
    }
    static bool IsInside(Vector3 place) {
        // The floor is at 0; the lower limit leaves a little room for a runner who sinks in
        // slightly.
        return place.x > -10 && place.x < 10 && place.y > -0.1f && place.y < 8;
    }
    Vector3 PlaceOf(Vector2Int cell, int peer) {
        return OnPeer(
            peer, [&] { return LoadedScenes().Get<LevelSpawner>()->GetInteraction(cell)->Position(); });
    }

    Ref<OVHeroController> Other;
};

TEST(ClosedRooms, KeepRunnersAndBlocksInside) {
    const FuzzTime time;
    // Runs at least 12 seeds, and more as long as there is fuzz time left.
    for (uint32_t seed = 1; seed <= 12 || !time.IsOver(); ++seed) {
        std::mt19937 random(seed);
        const UserLevelData level = RandomLevel(random).Level;
        ClosedRoom room(level);
        for (int tick = 0; tick < 60 * 30; ++tick) {
            if (random() % 60 == 0) room.HoldDirection(float(random() % 3) - 1);
            if (random() % 40 == 0) room.Jump();
            room.RunTicks();
            for (const Vector3 at : {room.Place(0), room.Place(1), room.Other->Object().Position()})
                ASSERT_TRUE(room.IsInside(at))
                    << "seed " << seed << ", tick " << tick << ": a runner is at " << at.x << ", " << at.y;
        }
        // The blocks are checked only once per seed, where they are on the host at the end.
        for (const UserPushingBlockSave& block : level.PushingBlockSaves) {
            const Vector3 blockPosition = room.PlaceOf(block.Grid, 0);
            EXPECT_TRUE(room.IsInside(blockPosition))
                << "seed " << seed << ": a block is at " << blockPosition.y;
        }
    }
}

}  // namespace
}  // namespace Orvanta
