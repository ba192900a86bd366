/*
 * Checks the maps in the folder official-maps at three depths: as files, as built levels probed
 * with collision queries, and as courses that bots or random input run through. Tests that loop
 * over DataManager::Maps cover the listed maps, while AllMaps reads the folder itself. The
 * collision queries take no level as an argument, so a test that builds levels destroys one before
 * it builds the next. LapRunner and RaceTrack instead simulate a game for a map, which makes the
 * later tests much slower.
 */
#include <random>
#include <set>

#include "collision/Queries.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/maps/ThemeData.h"
#include "level/objects/OVGoalArea.h"
#include "level/spawner/LevelSpawner.h"
#include "level/spawner/OVSpawnPoint.h"
#include "level/storage/MapUtils.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "storage/DataFolder.h"
#include "world/level/LapRunner.h"

namespace Orvanta {
namespace {

class OfficialMaps : public testing::Test {
protected:
    // Members are initialized before this body runs, so the scope of the game instance is already
    // open when the tables load. GoogleTest creates a new fixture for each test, so the tables are
    // loaded again each time.
    OfficialMaps() { DataManager::Load(); }

    // The path has no extension. Callers append .lm, .lmmeta or .png, since a map's files differ
    // in nothing else.
    static std::string PathOf(const MapData& row) {
        return MapUtils::MapLocalPath(row.MapCreatorId, row.MapName);
    }
    // Returns all official maps, also those for a single runner, which the table Maps doesn't list.
    static std::vector<UserLevelData> AllMaps() {
        const std::string folder = FolderNearProgram("official-maps");
        std::vector<UserLevelData> maps;
        // The descriptions that end in .lmmeta and the .png images don't end with .lm, so a map is
        // loaded once.
        for (const std::string& file : ListFiles(folder))
            if (file.ends_with(".lm"))
                maps.push_back(MapUtils::LoadLocalMapFile(PathIn(folder, file)).Result());
        return maps;
    }

    GameInstance instance;
    // Declared after instance because it refers to it: members are destroyed in reverse order, so
    // the scope closes before the instance goes.
    GameInstance::Scope scope{instance};
};

TEST_F(OfficialMaps, CanBeLoadedWithoutAWritableDataFolder) {
    // Linux lets nobody create a folder under /proc, so loading that had to write to the data
    // folder first would fail here.
    SetDataFolder("/proc/no such folder");
    for (const auto& [id, row] : DataManager::Maps) {
        EXPECT_TRUE(MapUtils::LoadLocalMapFile(PathOf(row) + ".lm").Result().GetMetaData().IsOfficial());
        EXPECT_TRUE(FileExists(PathOf(row) + ".lmmeta")) << "map " << id;
        EXPECT_TRUE(FileExists(PathOf(row) + ".png")) << "map " << id;
    }
}

// Levels are built without instant boosts, and only tutorials need tutorial triggers.
TEST_F(OfficialMaps, ContainEachKindOfObject) {
    // Starts with the two exempt kinds, as if they had been found. Kinds are only added, so one
    // map that holds a kind is enough for the whole set.
    std::set<InteractionType> placed{InteractionType::InstantBoost, InteractionType::TutorialTrigger};
    for (const auto& [id, row] : DataManager::Maps) {
        const UserLevelData map = MapUtils::LoadLocalMapFile(PathOf(row) + ".lm").Result();
        ForEachKind(map, [&](InteractionType kind, const auto& saves) {
            if (!saves.empty()) placed.insert(kind);
        });
    }
    // An empty map serves as a list of the kinds: ForEachKind also visits kinds without saves,
    // which is why the loop above has to ask for empty().
    const UserLevelData map;
    ForEachKind(map, [&](InteractionType kind, const auto&) {
        EXPECT_TRUE(placed.contains(kind)) << "no map has a " << EnumName(kind);
    });
}

// Ground in front of the flag would hide where the run ends.
TEST_F(OfficialMaps, ShowTheWholeFlagOfTheGoal) {
    constexpr float flagHeight = 4.5f;
    int goals = 0;
    for (const UserLevelData& map : AllMaps()) {
        LevelSpawner& level = LevelSpawner::Build(map);
        for (const OVGoalArea* goal : level.Object().GetAll<OVGoalArea>()) {
            ++goals;
            const Vector3 foot = goal->Object().Position() - Vector3{0, 0.5f};
            // The box has half sizes of 0.4 and 2.15 and its centre 2.25 above the foot, so it
            // spans the heights 0.1 to 4.4. The gap at the bottom keeps the ground on which the
            // flag stands from counting.
            EXPECT_FALSE(CheckBox(foot + Vector3{0, flagHeight / 2}, {0.4f, flagHeight / 2 - 0.1f}, "Ground"))
                << map.Name << ": ground hides the flag at " << foot.x << ", " << foot.y;
        }
        // Without this, the ground of this map would still be there for the queries of the next
        // one.
        level.Object().DestroyNow();
    }
    // Without goals the loop above checks nothing and would pass, for example if the folder held
    // no maps.
    EXPECT_GT(goals, 0);
}

TEST_F(OfficialMaps, LetRunnersStartOnFreeGround) {
    for (const auto& [id, row] : DataManager::Maps) {
        LevelSpawner& level = LevelSpawner::Build(MapUtils::LoadLocalMapFile(PathOf(row) + ".lm").Result());
        for (const OVSpawnPoint* point : level.Object().GetAll<OVSpawnPoint>())
            for (const Ref<GameObject>& place : point->ChildPoints) {
                const Vector3 feet = place->Position();
                // Covers 0.05 to 1.55 above the feet and 0.35 to either side. The small gap below
                // keeps the floor itself from counting as an obstacle.
                EXPECT_FALSE(CheckBox(feet + Vector3{0, 0.8f}, {0.35f, 0.75f}, "Ground"))
                    << row.MapName << ": something is in the way at " << feet.x << ", " << feet.y;
                // The ray starts 0.1 above the feet and is 0.2 long, so the floor may lie at most
                // 0.1 below them.
                EXPECT_TRUE(Raycast(feet + Vector3{0, 0.1f}, {0, -1}, 0.2f, "Ground"))
                    << row.MapName << ": nothing to stand on at " << feet.x << ", " << feet.y;
            }
        level.Object().DestroyNow();
    }
}

// Some bots miss most jumps. Wherever they land, the map's bot triggers must lead them on.
TEST_F(OfficialMaps, LetAllBotsFinishALap) {
    for (const auto& [id, row] : DataManager::Maps) {
        if (row.ModeType != ModeType::Main) continue;  // only the mode Main has laps
        const UserLevelData map = MapUtils::LoadLocalMapFile(PathOf(row) + ".lm").Result();
        for (uint32_t number = 0; number < 12; ++number) {
            // A new runner for each number, so a bot that got stuck doesn't affect the next one.
            LapRunner runner(map, number);
            const float lap = runner.RunLap(150);
            EXPECT_GT(lap, 0) << map.Name << ": bot " << number << " got stuck before checkpoint "
                              << runner.NextCheckPoint() + 1 << ", at " << runner.Place().x << ", "
                              << runner.Place().y;
            // The limit of 47 seconds holds for bot 0, and the others just have to arrive. If bot
            // 0 fails with a lap of 0 or less, this check passes and the one above reports it.
            EXPECT_TRUE(number > 0 || lap < 47) << map.Name << " takes " << lap << " seconds";
        }
    }
}

// A runner's first checkpoint is the nearest one. If it lies behind him or on another floor, his first lap
// doesn't count, and the ranking is wrong.
TEST_F(OfficialMaps, CountLapsFromEachSpawnPoint) {
    for (const auto& [id, row] : DataManager::Maps) {
        if (row.ModeType != ModeType::Main) continue;
        const UserLevelData map = MapUtils::LoadLocalMapFile(PathOf(row) + ".lm").Result();
        for (size_t point = 0; point < map.SpawnPointSaves.size(); ++point) {
            // Both runners use the same spawn point but its first and last place, 0 and 3. If
            // these two agree on the nearest checkpoint, the places between them are taken to
            // agree as well.
            const LapRunner inFront(map, 0, point, 0);
            LapRunner behind(map, 0, point, 3);
            // Composed before the lap is run, because behind then moves on and its next checkpoint
            // changes.
            const std::string where = Format("{0}, spawn point {1}: checkpoint {2} is the nearest", map.Name,
                point + 1, behind.NextCheckPoint() + 1);
            EXPECT_EQ(inFront.NextCheckPoint(), behind.NextCheckPoint())
                << where << ", but not to all four runners";
            // Fails in one combination: the runner behind stands at the checkpoint and the one in
            // front no longer does. Both at it, or neither, is fine.
            EXPECT_FALSE(behind.IsAtNextCheckPoint() && !inFront.IsAtNextCheckPoint())
                << where
                << ", but the runner in front has passed it already, so he would rank last for a lap";
            EXPECT_GT(behind.RunLap(60), 0) << where << ", but it isn't the next one on the runner's way";
        }
    }
}

// The search starts at 0, so the result is never above 0. Tiles in the rows 3 and -2 give -2, and
// a map without tiles gives 0.
int LowestCellOf(const UserLevelData& map) {
    int lowest = 0;
    for (const ChunkSave& chunk : map.ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) lowest = std::min(lowest, tile.Grid.Y);
    return lowest;
}

// Returns the cells of the spawn points and of the goals.
std::vector<Vector2Int> StartAndGoalCellsOf(const UserLevelData& map) {
    // A cell that occurs twice stays in the list twice, which merely repeats its runs.
    std::vector<Vector2Int> places;
    for (const UserSpawnPointSave& start : map.SpawnPointSaves) places.push_back(start.Grid);
    for (const UserGoalAreaSave& goal : map.GoalAreaSaves) places.push_back(goal.Grid);
    return places;
}

// Returns whether a runner who jumps and swings at random for a minute falls out of the map.
bool FallsOutOfMap(const UserLevelData& map, Vector2Int start, uint32_t seed) {
    const int lowest = LowestCellOf(map);
    // The C++ standard fixes the numbers of mt19937 for a seed, so a failure can be repeated with
    // the seed from the message. Plain remainders keep it so, as the results of the standard
    // distributions depend on the library.
    std::mt19937 random(seed);
    RaceTrack track(map);
    // Half a cell to the right puts him in the middle of the start cell instead of on its edge.
    track.SpawnRunner({float(start.x) + 0.5f, float(start.y)});
    track.EnterPhase(GamePhase::Running);
    const auto isAlive = [&] { return track.OnHost([] { return AgentManager::AgentsAlive() > 0; }); };
    // 3600 ticks are a minute at 60 ticks a second. A runner who has died can't fall any more, so
    // the run ends early and counts as staying in.
    for (int tick = 0; tick < 60 * 60 && isAlive(); ++tick) {
        if (track.Place().y < float(lowest)) return true;
        // On average he picks a direction every 100 ticks, jumps every 18 and uses the wire every
        // 40. The direction stays held until the next pick, which may be the same one. Adding or
        // reordering calls of random() changes the run that belongs to a seed.
        if (random() % 100 == 0) track.HoldDirection(random() % 2 ? 1 : -1);
        if (random() % 18 == 0) track.Jump();
        if (random() % 40 == 0) track.Press(&GameplayInput::Wire);
        track.RunTicks();
    }
    return false;
}

TEST_F(OfficialMaps, KeepRunnersInWhoJumpAndSwingAtRandom) {
    for (const UserLevelData& map : AllMaps()) {
        // Each combination of start and seed gets a track of its own within FallsOutOfMap, so the
        // runs don't influence each other.
        for (const Vector2Int start : StartAndGoalCellsOf(map))
            for (const uint32_t seed : {1, 2})
                EXPECT_FALSE(FallsOutOfMap(map, start, seed))
                    << map.Name << ", from " << start.x << ", " << start.y << " with seed " << seed;
    }
}

}  // namespace
}  // namespace Orvanta
