/*
 * Builds levels from map records with LevelSpawner::Build and checks the world that results: the
 * shape of the ground, the places of objects, and what gets rejected or skipped. Map and SaveAt
 * keep the records short, and ToyTheme supplies a theme for the two components that exist just for
 * these tests. Most tests run in the one GameInstance of the fixture; those that need a network
 * session or a moving runner use TestSession or Track instead.
 */
#include "level/spawner/LevelSpawner.h"

#include <gtest/gtest.h>

#include "agents/bots/BotTriggerData.h"
#include "assets/Assets.h"
#include "collision/Queries.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "level/objects/IInteractionObject.h"
#include "level/objects/OVGoalArea.h"
#include "level/spawner/LevelObject.h"
#include "level/spawner/OVSpawnPoint.h"
#include "match/GameModeManager.h"
#include "match/ranking/CheckPoint.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"
#include "objects/Lifecycle.h"
#include "objects/Scenes.h"
#include "show/TileVisual.h"
#include "simulation/Track.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Numbers of the styles that all themes have.
enum Style { Block, RampLeft, RampRight, EaveLeft, EaveRight };

// Has one chunk from the start, and Tile adds to it, so a test that clears ChunkSaves can't call
// Tile afterwards.
struct Map : UserLevelData {
    Map() {
        ThemeID = 1;
        ChunkSaves.resize(1);
    }
    void Tile(int x, int y, int style = Block) {
        // The cast needs Style and TileBlockType to list their kinds in the same order.
        ChunkSaves[0].TileSaves.push_back({style, {x, y}, TileBlockType(style)});
    }
    void Row(int from, int to, int y) {
        for (int x = from; x <= to; ++x) Tile(x, y);
    }
};

template <class Save>
Save SaveAt(Grid cell) {
    Save save;
    save.Grid = cell;
    return save;
}

class LevelSpawnerTest : public testing::Test {
protected:
    // The body runs after the members are built, so _scope is already open when the data is
    // loaded. _instance comes first because _scope refers to it.
    LevelSpawnerTest() { DataManager::Load(); }

    GameInstance _instance;
    GameInstance::Scope _scope{_instance};
};

// Rays hit each tile from above and from below, on the left and on the right of its middle. The table has the
// heights at which they must hit.
TEST_F(LevelSpawnerTest, GivesEachKindOfTileItsShape) {
    Map map;
    // The tiles stand at x = 0, 3, 6 and so on, in the order of the table, with two free cells
    // between them, so a ray can't hit a neighbour.
    for (const int style : {Block, RampLeft, RampRight, EaveLeft, EaveRight}) map.Tile(style * 3, 2, style);
    map.WireSaves = {{0, {15, 2}}};
    map.ClimbSaves = {{0, {18, 2}, ClimbDirection::Left}, {1, {21, 2}, ClimbDirection::Right}};
    LevelSpawner::Build(map);

    // The cells reach from y = 2 to 3. A / on the floor rises with x, so a quarter of the way
    // along it is 2 + 0.25 high.
    const struct {
        const char* kind;
        float topLeft, topRight, bottomLeft, bottomRight;
        const char* tag;
    } tiles[] = {
        {"a block", 3, 3, 2, 2, ""},
        {"/ on the floor", 2.25f, 2.75f, 2, 2, ""},
        {"\\ on the floor", 2.75f, 2.25f, 2, 2, ""},
        {"\\ on the ceiling", 3, 3, 2.75f, 2.25f, ""},
        {"/ on the ceiling", 3, 3, 2.25f, 2.75f, ""},
        {"a wire", 3, 3, 2, 2, "WireArea"},
        {"a wall to climb from the left", 3, 3, 2, 2, "WallArea"},
        {"a wall to climb from the right", 3, 3, 2, 2, "WallArea"},
    };
    float x = 0;
    for (const auto& tile : tiles) {
        const auto hit = [&](float dx, float y, Vector3 direction) {
            const CastHit found = Raycast({x + dx, y}, direction, 3, "Ground");
            // A miss gives "nothing", which differs from the empty tag of plain tiles, so it fails
            // here too and not just by its height.
            EXPECT_EQ(found ? found.Other->Object().Tag() : "nothing", tile.tag) << tile.kind;
            return found.Point.y;
        };
        EXPECT_NEAR(hit(0.25f, 4, {0, -1}), tile.topLeft, 1e-4f) << tile.kind;
        EXPECT_NEAR(hit(0.75f, 4, {0, -1}), tile.topRight, 1e-4f) << tile.kind;
        EXPECT_NEAR(hit(0.25f, 1, {0, 1}), tile.bottomLeft, 1e-4f) << tile.kind;
        EXPECT_NEAR(hit(0.75f, 1, {0, 1}), tile.bottomRight, 1e-4f) << tile.kind;
        x += 3;
    }
    EXPECT_EQ(TileVisual::All().size(), std::size(tiles));
    EXPECT_TRUE(*LevelSpawner::ExistWireBlock);
    // A second build must reset the flag that the wire set.
    LevelSpawner::Build(Map());
    EXPECT_FALSE(*LevelSpawner::ExistWireBlock);
}

TEST_F(LevelSpawnerTest, PlacesSpawnPointsCheckpointsAndBotTriggers) {
    Map map;
    map.ModeType = ModeType::FallingSky;
    auto right = SaveAt<UserSpawnPointSave>({2, 3}), left = SaveAt<UserSpawnPointSave>({9, 3});
    // Places are offsets from the spawn point. For the right one, x is 2.5 + 2 = 4.5; the left one
    // mirrors them, so 9.5 - 2 = 7.5.
    right.SubPoints = left.SubPoints = {Grid{2, 0}, Grid{1, 1}};
    left.Direction = SpawnPointDirection::Left;
    map.SpawnPointSaves = {right, left};
    // The cell further to the left comes second, so the checks below show that checkpoints are
    // numbered by their order in the list.
    map.CheckPointSaves = {SaveAt<UserCheckPointSave>({4, 2}), SaveAt<UserCheckPointSave>({0, 0})};
    auto trigger = SaveAt<UserBotTriggerSave>({5, 1});
    trigger.BotTriggerType = BotTriggerType::Jump;
    trigger.Delay = 0.5f;
    map.BotTriggerSaves = {trigger};

    LevelSpawner& level = LevelSpawner::Build(map);
    EXPECT_EQ(GameModeManager::Instance().ModeType(), ModeType::FallingSky);

    const std::vector<OVSpawnPoint*> points = level.Object().GetAll<OVSpawnPoint>();
    ASSERT_EQ(points.size(), 2u);
    EXPECT_EQ(level.StartingPoint(), &points[0]->Object());
    EXPECT_EQ(points[0]->Object().Position(), Vector3(2.5f, 3));
    const auto child = [&](size_t point, size_t place) { return points[point]->ChildPoints.at(place); };
    EXPECT_EQ(child(0, 0)->Position(), Vector3(4.5f, 3));
    EXPECT_EQ(child(0, 1)->Position(), Vector3(3.5f, 4));
    EXPECT_EQ(child(0, 3)->Position(), Vector3(2.5f, 3)) << "expected a missing place at the spawn point";
    EXPECT_EQ(child(1, 0)->Position(), Vector3(7.5f, 3));
    EXPECT_NEAR(child(0, 0)->Forward().x, 1, 1e-5f);
    EXPECT_NEAR(child(1, 0)->Forward().x, -1, 1e-5f);
    EXPECT_EQ(level.GetPlayerSpawnPoint({}), child(0, 0).Get());
    // This argument counts checkpoints from one, though Index counts from zero, and leaving it out
    // gives the start.
    EXPECT_EQ(level.GetPlayerSpawnPoint({}, 1)->Position(), Vector3(4.5f, 2.5f))
        << "expected the first checkpoint";

    const std::vector<CheckPoint*> checkPoints = level.Object().GetAll<CheckPoint>();
    ASSERT_EQ(checkPoints.size(), 2u);
    EXPECT_EQ(checkPoints[1]->Index, 1);
    EXPECT_EQ(checkPoints[0]->Center(), Vector3(4.5f, 2.5f));
    EXPECT_FLOAT_EQ(checkPoints[0]->Reach(), 11.25f);

    const std::vector<BotTriggerData*> triggers = level.Object().GetAll<BotTriggerData>();
    ASSERT_EQ(triggers.size(), 1u);
    EXPECT_FLOAT_EQ(triggers[0]->Delay, 0.5f);
    Ref<Collider> found[4];
    ASSERT_EQ(OverlapBox({5.5f, 1}, {0.1f, 0.1f}, "TriggerBlock", found).size(), 1u);
    EXPECT_TRUE(found[0]->IsTrigger());
    EXPECT_EQ(found[0]->Object().Tag(), "BotTriggerJump");
}

TEST_F(LevelSpawnerTest, RejectsUnknownThemesAndStyles) {
    Map noTheme, noStyle;
    noTheme.ThemeID = 99;
    noStyle.Tile(0, 0, 77);
    EXPECT_THROW(LevelSpawner::Build(noTheme), std::runtime_error);
    EXPECT_THROW(LevelSpawner::Build(noStyle), std::runtime_error);

    Map newerMap;  // as a later version of the game might write it
    // A decoration with an unknown id, or an object that the theme lacks, is skipped, unlike the
    // theme and style above: the build succeeds and the cell stays empty.
    newerMap.DecorationSaves = {{12345, {0, 0}, 0}};
    newerMap.InstantBoostSaves = {SaveAt<UserInstantBoostSave>({1, 1})};
    EXPECT_EQ(LevelSpawner::Build(newerMap).GetInteraction({1, 1}), nullptr);
}

// An object that only this test has. It takes up 2 x 1 cells.
struct ToyBell final : Component,
                       IInteractionObject,
                       IFromInteractionSave<UserJumpSpringSave>,
                       Core::IGridObject {
    void SetUserData(const UserJumpSpringSave& save) override { Length = save.Length; }
    // The level must already know the object in this cell when it calls OnPlaced. Order records
    // the object's turn in the sequence of placements.
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override {
        EXPECT_EQ(level.GetInteraction(cell), &Object());
        Order = ++*Placed;
    }
    Vector2Int Grid() const override { return {2, 1}; }

    // There is one counter per GameInstance, so tests don't count on from each other.
    static inline PerGameInstance<int> Placed;
    int Length = 0, Order = 0;
};
REGISTER_COMPONENT(ToyBell)

struct Guard final : NetworkBehaviour, IInteractionObject, IFromInteractionSave<UserNpcSave> {
    void SetUserData(const UserNpcSave& save) override { Level = save.Data->NpcLevel; }
    // Set from the map where the guard is spawned, and read on the client to show that the value
    // arrives.
    Replicated<int> Level{this, "Level"};
};
REGISTER_COMPONENT(Guard)

// Returns a content folder with a theme that has both objects.
std::string ToyTheme() {
    const std::string folder = FreshFolder();
    ReplaceFile(
        folder + "/bell.template.json", R"({ "name": "Bell", "components": [{ "type": "ToyBell" }] })");
    ReplaceFile(folder + "/guard.template.json",
        R"({ "name": "Guard", "components": [{ "type": "NetworkObject" }, { "type": "Guard" }] })");
    // A prefabReference is the file name before .template.json. No tiles are listed, so the maps
    // built with this theme drop their chunk first.
    ReplaceFile(folder + "/themes/wonderland.theme.json", R"({
        "interactionData": [{ "type": "JumpSpring", "prefabReference": "bell" }],
        "npcData": [{ "type": "Npc", "prefabReference": "guard" }],
        "decorationData": [{ "id": 7, "size": [2, 1], "prefabReference": "bell" }] })");
    return folder;
}

TEST_F(LevelSpawnerTest, PlacesTheObjectsOfTheTheme) {
    Assets().AddFolder(ToyTheme());
    Map map;
    map.ChunkSaves.clear();
    map.JumpSpringSaves = {SaveAt<UserJumpSpringSave>({2, 3}), SaveAt<UserJumpSpringSave>({-4, 0})};
    map.JumpSpringSaves[1].Length = 5;
    // The decoration shares its cell with the first spring, which is allowed, unlike the two
    // springs on one cell at the end.
    map.DecorationSaves = {{7, {2, 3}, 90}};
    LevelSpawner& level = LevelSpawner::Build(map);

    const ToyBell* second = level.GetInteraction({-4, 0})->Get<ToyBell>();
    EXPECT_EQ(second->Length, 5);
    EXPECT_EQ(second->Order, 2);
    // The cell is the lower left one of 2 x 1, so the middle is at 2 + 1 and 3 + 0.5.
    EXPECT_EQ(level.GetInteraction({2, 3})->Position(), Vector3(3, 3.5f));
    const GameObject& decoration = *level.Object().Find("DecorationPool")->Children().at(0);
    EXPECT_EQ(decoration.Position(), Vector3(3, 3.5f));
    EXPECT_NEAR((decoration.Rotation() * Vector3::Right()).y, 1, 1e-5f);

    map.JumpSpringSaves[1].Grid = {2, 3};
    EXPECT_THROW(LevelSpawner::Build(map), std::runtime_error)
        << "expected a rejection of two objects on one cell";
}

TEST_F(LevelSpawnerTest, KeepsOnlyTheLastGoal) {
    Map map;
    map.GoalAreaSaves = {SaveAt<UserGoalAreaSave>({2, 3}), SaveAt<UserGoalAreaSave>({9, 3})};
    LevelSpawner::Build(map);
    // Destruction is deferred, so the first goal could still be found before this call.
    ObjectLifecycle().DestroyMarked();
    const std::vector<OVGoalArea*> goals = LoadedScenes().GetAll<OVGoalArea>();
    ASSERT_EQ(goals.size(), 1u);
    EXPECT_EQ(goals[0], OVGoalArea::Instance->Get());
    EXPECT_NEAR(goals[0]->Object().Position().x, 9.5f, 1);
}

TEST(LevelSpawner, SpawnsNpcsOnTheHost) {
    const std::string folder = ToyTheme();
    Map map;
    map.ChunkSaves.clear();
    map.NpcSaves = {SaveAt<UserNpcSave>({2, 3}), SaveAt<UserNpcSave>({4, 3})};
    for (UserNpcSave& save : map.NpcSaves) save.Data = NpcLevelPlacementData{.NpcLevel = save.Grid.X};
    TestSession session(1);
    session.OnAll([&] {
        DataManager::Load();
        Assets().AddFolder(folder);
    });
    session.Join();
    // Host and client both build the map, yet the client must end up with two guards and not four,
    // so it may not spawn its own.
    session.OnAll([&] { LevelSpawner::Build(map); });
    session.RunTicks(30);
    session.OnClient(0, [&] {
        const std::vector<NetworkObject*> guards = session.Client(0).Objects();
        ASSERT_EQ(guards.size(), 2u);
        EXPECT_EQ(guards[1]->Object().Get<Guard>()->Level, 4);
        EXPECT_EQ(guards[1]->Object().Position(), Vector3(4.5f, 3));
        EXPECT_EQ(guards[1]->InputAuthority().Raw, 101);
    });
}

TEST_F(LevelSpawnerTest, PlacesObjectsByTheirLowerLeftCell) {
    // These positions come from the cells alone, so no map has to be built.
    const LevelSpawner& level = GameObject::Create("Level").Add<LevelSpawner>();
    EXPECT_EQ(level.GetCheckPointCenter({0, 0}), Vector3(0.5f, 0.5f));
    EXPECT_EQ(level.GetSpawnPointCenter({2, 3}), Vector3(2.5f, 3));
    EXPECT_EQ(level.GetCellCenter(Vector2Int{2, 3}, {2, 1}), Vector3(3, 3.5f));
}

// The runner drops, lands, and runs over the seams between some hundred blocks.
TEST(LevelSpawner, JoinsBlocksWithoutSlowingRunners) {
    Map map;
    // Each row has 206 blocks, and the floor is at y = 0. The runner must not get past x = 201,
    // where the blocks end.
    for (int y = -2; y < 0; ++y) map.Row(-5, 200, y);
    map.SpawnPointSaves = {SaveAt<UserSpawnPointSave>({0, 0})};
    Track track;
    const Vector3 start =
        track.OnHost([&] { return LevelSpawner::Build(map).GetPlayerSpawnPoint({})->Position(); });
    track.SpawnRunner(start + Vector3{0, 2});
    track.RunSeconds(1);
    EXPECT_TRUE(track.Mover().IsGrounded);
    EXPECT_NEAR(track.Place().y, 0, 0.02f);

    track.HoldDirection(1);
    track.RunSeconds(4);
    // The speed after four seconds is the yardstick: a seam that catches the runner shows up as a
    // loss of more than 0.05 or as a tick in the air.
    const float speed = track.Hero().Velocity().x;
    EXPECT_GT(speed, 5);
    for (int tick = 0; tick < 300; ++tick) {
        track.RunTicks();
        ASSERT_GE(track.Hero().Velocity().x, speed - 0.05f) << "at " << track.Place().x;
        ASSERT_TRUE(track.Mover().IsGrounded) << "at " << track.Place().x;
    }
}

}  // namespace
}  // namespace Orvanta
