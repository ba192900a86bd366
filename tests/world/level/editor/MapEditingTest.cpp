/*
 * Exercises the editor's operations on an EditedMap: placing, moving, copying, resizing, rotating
 * and erasing ground and objects, including rails, trigger areas, teleporters and changes of the
 * game mode. The fixture gives each test a new map; the tests edit it through functions that
 * return an EditResult, then look at cells, the setup, a text drawing or the bytes of the saved
 * file. Undo and TemporaryEdit are tested themselves and also reset the map between cases. The
 * last test mixes random edits and checks general rules after each of them.
 */
#include <gtest/gtest.h>

#include <limits>
#include <random>

#include "data/DataManager.h"
#include "data/maps/EditorInfoData.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/GroupPlacement.h"
#include "level/editor/NewMap.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Rails.h"
#include "level/editor/Triggers.h"
#include "level/format/MapFormat.h"

namespace Orvanta {
namespace {

// Tests the editor's operations on a map, without a window.
class MapEditing : public testing::Test {
protected:
    MapEditing() {
        DataManager::Load();
        // Gives the setup an undo step of its own, so undoing a test's first edit doesn't take the
        // theme away with it.
        const EditedMap::UndoStep undoStep(map);
        MapSetup setup;
        setup.ThemeID = 1;
        map.SetSetup(setup);
    }

    static char SymbolOf(const Terrain& terrain) {
        if (terrain.TileType == TileType::Wire) return '=';
        if (terrain.TileType == TileType::Climb) return '|';
        // Has five symbols, for the shapes 0 to 4, so BlockType must be below 5. Wire and
        // climbable walls have returned before this lookup.
        constexpr std::string_view blocks = "#/\\\\/";  // sloping ceilings are drawn like ramps
        return blocks[size_t(terrain.BlockType)];
    }
    // Draws the ground of the cells from (0, 0) on, the highest row first.
    std::string Drawing(Vector2Int size) const {
        // Each row ends with a line break and empty cells become spaces, so a drawing of {4, 3}
        // has 3 * 5 = 15 characters. Ground outside the given size goes unnoticed.
        std::string rows;
        for (int y = size.y - 1; y >= 0; --y) {
            for (int x = 0; x < size.x; ++x) {
                const Terrain* terrain = map.Find<Terrain>({x, y});
                rows += terrain ? SymbolOf(*terrain) : ' ';
            }
            rows += '\n';
        }
        return rows;
    }
    // True only for the cell under which an object is stored, not for the others that it covers.
    // FindObjectAt finds those too.
    bool Has(Vector2Int cell) const { return map.Find<PlacedObject>(cell); }
    EditResult MoveAll(const CellArea& area, Vector2Int offset) {
        // Without anything in the area there is no group, and the result is Done. A test that
        // expects Done must therefore also check that something has moved.
        const std::optional<PlacedGroup> group = FindGroup(map, area);
        return group ? MoveGroup(map, *group, offset) : EditResult::Done;
    }

    EditResult CopyAll(const CellArea& area, Vector2Int offset) {
        const std::optional<PlacedGroup> group = FindGroup(map, area);
        return group ? CopyGroup(map, *group, offset) : EditResult::Done;
    }
    void Resize(Vector2Int cell, int length) {
        // Works on a copy, so the map changes only through ApplyInteractionSettings, which can
        // refuse the new length. The cell must hold an object.
        InteractionSave settings = map.Find<PlacedObject>(cell)->Save;
        std::visit(
            [length](auto& save) {
                // Kinds without a length keep their settings, which are then applied unchanged.
                if constexpr (requires { save.Length; }) save.Length = length;
            },
            settings);
        ApplyInteractionSettings(map, cell, settings);
    }
    // Checks that no object overlaps another one or is buried in the ground, and that each rider has a rail.
    void ExpectNoOverlaps() const {
        using Placed = std::pair<Vector2Int, PlacedObject>;
        // Rails and their riders are left out, because a rider shares its cell with the middle of
        // its rail.
        std::vector<Placed> solid;
        for (const auto& [cell, object] : map.All<PlacedObject>()) {
            const bool isOnRail = FindRailByCenter(map, cell).has_value();
            ASSERT_TRUE(isOnRail || !object.RailRide) << EnumName(object.Type()) << " rides no rail";
            if (!object.RailRide && object.Type() != InteractionType::Rail) solid.emplace_back(cell, object);
        }
        for (size_t i = 0; i < solid.size(); ++i) {
            const CellArea area = GetAreaOf(solid[i].second);
            // Looks only at earlier objects, so each pair is compared once and no object with
            // itself.
            for (size_t other = 0; other < i; ++other)
                ASSERT_FALSE(GetAreaOf(solid[other].second).Overlaps(area))
                    << EnumName(solid[i].second.Type()) << " and " << EnumName(solid[other].second.Type());
            // Only kinds that remove ground when they are placed must be free of it.
            if (DataManager::InteractionInfoData[solid[i].second.Type()].TileType ==
                InteractionTileType::Remove)
                area.ForEach([&](Vector2Int cell) {
                    const Terrain* ground = map.Find<Terrain>(cell);
                    ASSERT_FALSE(ground && ground->BlockType != TileBlockType::NONE)
                        << EnumName(solid[i].second.Type()) << " in the ground";
                });
        }
    }

    GameInstance instance;
    GameInstance::Scope scope{instance};
    EditedMap map;
};

TEST_F(MapEditing, DrawsTheShapeOfADrag) {
    // A drag may begin at any corner: from {2, 1} to {1, 0} it fills columns 1 and 2 of rows 0 and
    // 1. Ramps rise by one cell per column until they reach the height of the drag, so the one
    // from {0, 0} to {3, 1} has slopes at x 0 and 1 and is flat after them. Wire keeps to the row
    // of the start and climbable walls to its column, whatever the end is.
    const struct {
        const char* name;
        TileType type;
        Vector2Int start, end;
        const char* drawing;
    } cases[] = {
        {"a rectangle", TileType::Block, {2, 1}, {1, 0}, "    \n ## \n ## \n"},
        {"a hill to the right", TileType::Ramp, {0, 0}, {2, 2}, "  / \n /# \n/## \n"},
        {"a hill to the left", TileType::Ramp, {2, 0}, {0, 2}, "\\   \n#\\  \n##\\ \n"},
        {"a longer one", TileType::Ramp, {0, 0}, {3, 1}, "    \n /##\n/###\n"},
        {"downhill", TileType::Ramp, {0, 2}, {2, 0}, "\\   \n#\\  \n##\\ \n"},
        {"a ceiling", TileType::Eave, {0, 0}, {2, 2}, "##/ \n#/  \n/   \n"},
        {"a row of wire", TileType::Wire, {0, 1}, {3, 2}, "    \n====\n    \n"},
        {"a wall to climb", TileType::Climb, {1, 0}, {0, 2}, " |  \n |  \n |  \n"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ConfirmBlockPlacement(map, c.type, c.start, c.end), EditResult::Done);
        EXPECT_EQ(Drawing({4, 3}), c.drawing) << c.name;
        // Each drag is one edit, so a single Undo clears the map for the next case.
        map.Undo();
    }
}

TEST_F(MapEditing, PutsObjectsWhereTheyFit) {
    EXPECT_EQ(ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {0, 0}), EditResult::Done);
    EXPECT_EQ(ConfirmInteractionPlacement(map, UserItemBoxSave{}, {0, 0}), EditResult::Taken);
    EXPECT_EQ(ConfirmInteractionPlacement(map, UserItemBoxSave{}, {500, 0}), EditResult::OutsideMap);
    // The drag spans x 2 to 7. Crates are set from its start, at x 7, 5 and 3, and cover the next
    // column and the row above as well. Column 2 has no room for another one.
    EXPECT_EQ(CreateInteractionPlacements(map, UserPushingBlockSave{}, {7, 3}, {2, 4}), EditResult::Done);
    EXPECT_EQ(GetInteractionCount(map), 4) << "expected 3 crates, which are 2 cells wide, and the start";
    EXPECT_EQ(FindObjectAt(map, {3, 4}), Vector2Int(3, 3));

    // Covers x 0 to 4 and so the crate at x 3, but not the one at x 5. The ground may lie directly
    // above the start, since only the cell of the start itself is kept free.
    EXPECT_EQ(ConfirmBlockPlacement(map, TileType::Block, {0, 1}, {4, 3}), EditResult::Done);
    EXPECT_FALSE(Has({3, 3})) << "expected the covered crate to be removed";
    EXPECT_TRUE(Has({5, 3}));
    ConfirmEraser(map, {0, 0}, {9, 9});
    EXPECT_EQ(map.All<PlacedObject>().size(), 1u) << "expected only the start to remain";
}

TEST_F(MapEditing, KeepsStartsOutOfTheGround) {
    ConfirmBlockPlacement(map, TileType::Block, {0, 0}, {3, 3});
    // The start may replace ground, but ground may not replace the start. The three edits below
    // try that by drawing, moving and drawing wire.
    ASSERT_EQ(ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {1, 1}), EditResult::Done);
    EXPECT_FALSE(map.Find<Terrain>({1, 1}));
    EXPECT_EQ(ConfirmBlockPlacement(map, TileType::Block, {0, 0}, {3, 1}), EditResult::Taken);
    // The single cell {3, 0} would land on {3 - 2, 0 + 1} = {1, 1}, where the start is.
    EXPECT_EQ(MoveAll({{3, 0}, {1, 1}}, {-2, 1}), EditResult::Taken);
    EXPECT_EQ(ConfirmBlockPlacement(map, TileType::Wire, {0, 1}, {3, 1}), EditResult::Taken)
        << "expected a wire bar to count as ground, because runners can't pass it";
}

// Runners are two cells high.
TEST_F(MapEditing, KeepsTheGoalOfATimeAttackReachable) {
    // These two cells, {5, 0} and {5, 1}, must stay free. Each refused edit below would cover at
    // least one of them.
    const Vector2Int goal{5, 0}, head = goal + Vector2Int{0, 1};
    ASSERT_EQ(ConfirmInteractionPlacement(map, UserGoalAreaSave{}, goal), EditResult::Done);
    ConfirmBlockPlacement(map, TileType::Block, {0, 9}, {1, 9});
    // Lengths are centred: 3 cells around x 3 are x 2 to 4, which end just beside the goal.
    ConfirmInteractionPlacement(map, UserOneWayPlatformSave{.Length = 3}, {3, 1});
    const struct {
        const char* name;
        std::function<EditResult()> edit;
    } refused[] = {
        {"blocks",
            [&] {
                return ConfirmBlockPlacement(map, TileType::Block, {0, 0}, {8, 0});
            }},
        {"a low ceiling", [&] { return ConfirmBlockPlacement(map, TileType::Block, head, head); }},
        {"a climbable wall",
            [&] {
                return ConfirmBlockPlacement(map, TileType::Climb, {5, -2}, {5, 4});
            }},
        {"a slope",
            [&] {
                // The slope climbs from {3, -2} through {5, 0}, the lower cell of the goal.
                return ConfirmBlockPlacement(map, TileType::Ramp, {3, -2}, {6, 1});
            }},
        {"moved ground",
            [&] {
                // Moves the ground from {0, 9} and {1, 9} to {4, 0} and {5, 0}.
                return MoveAll({{0, 9}, {2, 1}}, {4, -9});
            }},
        {"copied ground",
            [&] {
                // Would put the copies on {5, 1} and {6, 1}, so the upper cell is the one that is
                // hit.
                return CopyAll({{0, 9}, {2, 1}}, {5, -8});
            }},
        {"coloured blocks",
            [&] {
                return CreateInteractionPlacements(map, UserColorBlockSave{}, {4, 1}, {6, 1});
            }},
        {"a crate",
            [&] {
                // A crate at {4, -1} reaches up and right to {5, 0}.
                return ConfirmInteractionPlacement(map, UserPushingBlockSave{}, {4, -1});
            }},
        {"a longer platform",
            [&] {
                // With 5 cells, the platform would span x 1 to 5 and cover {5, 1}.
                return ApplyInteractionSettings(map, {3, 1}, UserOneWayPlatformSave{.Length = 5});
            }},
    };
    // The state is compared once after all refusals, so none of them may leave a change behind,
    // not even a part of one.
    const int state = map.State();
    for (const auto& c : refused) EXPECT_EQ(c.edit(), EditResult::Taken) << c.name;
    EXPECT_EQ(map.State(), state);
    // The cells directly below and above the two protected ones may be filled.
    EXPECT_EQ(ConfirmBlockPlacement(map, TileType::Block, {5, -1}, {5, -1}), EditResult::Done);
    EXPECT_EQ(ConfirmBlockPlacement(map, TileType::Block, {5, 2}, {5, 2}), EditResult::Done);

    ConfirmBlockPlacement(map, TileType::Block, {10, 0}, {30, 3});
    // Moving the goal into solid ground clears both of its cells. Undo then has to restore the
    // ground together with the goal's old place.
    EXPECT_EQ(ReplaceTargetGrid(map, goal, {12, 2}), EditResult::Done);
    EXPECT_FALSE(map.Find<Terrain>({12, 2}) || map.Find<Terrain>({12, 3}))
        << "expected the goal to replace the ground";
    map.Undo();
    EXPECT_TRUE(Has(goal) && map.Find<Terrain>({12, 2}));

    ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {0, 0});
    SetGameMode(map, ModeType::Main);
    // Main mode removes the goal and the return needs a new one. With the start at {0, 0} it would
    // stand at {20, 0}, as in ReportsWhatTheModeStillNeeds, but here the ground fills x 10 to 30,
    // so it comes to x 9.
    SetGameMode(map, ModeType::TimeAttack);
    EXPECT_TRUE(Has({9, 0})) << "expected the new goal beside the ground";
}

// Older versions of the editor have stored such maps.
TEST_F(MapEditing, OpensMapsWhoseGoalIsCovered) {
    ConfirmInteractionPlacement(map, UserGoalAreaSave{}, {5, 0});
    UserLevelData stored = GetUserLevelDataSaved(map);
    // Writes the ground into the stored data, because the editor's own operations would refuse to
    // cover the goal.
    stored.ChunkSaves = {{.TileSaves = {{.Grid = {5, 0}, .TileType = TileBlockType::Block}}}};
    map = LoadLevelFromData(stored);
    // Loading keeps both things on the cell. The rule that protects the goal applies to edits, and
    // such a map must remain editable.
    EXPECT_TRUE(Has({5, 0}) && map.Find<Terrain>({5, 0}));
    EXPECT_EQ(ReplaceTargetGrid(map, {5, 0}, {8, 0}), EditResult::Done);
    ConfirmEraser(map, {5, 0}, {5, 0});
    EXPECT_EQ(ReplaceTargetGrid(map, {8, 0}, {5, 0}), EditResult::Done);
}

TEST_F(MapEditing, FindsObjectsOnAllCellsWhereTheyAreVisible) {
    ConfirmInteractionPlacement(map, UserGoalAreaSave{}, {5, 0});
    // The goal is visible on five cells, y 0 to 4, although only the lower two must be free of
    // ground. That is why the block at y 3 below can be placed.
    EXPECT_EQ(FindObjectAt(map, {5, 4}), Vector2Int(5, 0)) << "expected to find the goal by its top";
    EXPECT_FALSE(FindObjectAt(map, {5, 5}));
    ConfirmBlockPlacement(map, TileType::Block, {5, 3}, {6, 3});
    EXPECT_FALSE(FindObjectAt(map, {5, 3})) << "expected the ground in front of the goal to hide it";
}

TEST_F(MapEditing, LetsObjectsGrowWhereTheyFit) {
    const CellArea room = GetMapArea();
    // One column before the last. Three cells centred here just fit into the map, while five would
    // stick out by one.
    const Vector2Int last = room.Start + room.Size - Vector2Int{2, 2};
    const std::pair<InteractionSave, InteractionSave> cases[] = {
        {UserConveyorBeltSave{{}, 3}, UserConveyorBeltSave{{}, 5}},
        {UserMovingPlatformSave{{}, 3}, UserMovingPlatformSave{{}, 5}},
    };
    for (const auto& [shortOne, longOne] : cases) {
        const EditedMap::TemporaryEdit edit(map);
        ASSERT_EQ(ConfirmInteractionPlacement(map, shortOne, last), EditResult::Done);
        // Three cells around x 0 are x -1 to 1. Five are x -2 to 2, which hits exactly the box at
        // x 2 and the block at x -2.
        ASSERT_EQ(ConfirmInteractionPlacement(map, shortOne, {0, 0}), EditResult::Done);
        ASSERT_EQ(ConfirmInteractionPlacement(map, UserItemBoxSave{}, {2, 0}), EditResult::Done);
        ASSERT_EQ(ConfirmBlockPlacement(map, TileType::Block, {-2, 0}, {-2, 0}), EditResult::Done);
        ASSERT_EQ(ConfirmInteractionPlacement(map, shortOne, {0, 5}), EditResult::Done);
        ASSERT_EQ(ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {2, 5}), EditResult::Done);
        EXPECT_EQ(ApplyInteractionSettings(map, last, longOne), EditResult::OutsideMap);
        EXPECT_EQ(ApplyInteractionSettings(map, {0, 5}, longOne), EditResult::Taken)
            << "expected the start to be in the way";
        // A refused change must leave the old length in place.
        EXPECT_EQ(GetAreaOf(*map.Find<PlacedObject>({0, 5})).Size.x, 3);
        EXPECT_EQ(ApplyInteractionSettings(map, {0, 0}, longOne), EditResult::Done);
        EXPECT_TRUE(Has({0, 0}));
        EXPECT_FALSE(Has({2, 0}) || map.Find<Terrain>({-2, 0}))
            << "expected the longer object to replace them";
    }
}

TEST_F(MapEditing, RotatesObjectsWhereTheyFit) {
    ConfirmInteractionPlacement(map, UserOneWayPlatformSave{.Length = 3}, {0, 0});
    // The platform lies on x -1 to 1. Upright it needs y -1 to 1 at x 0, so rotating it removes
    // the block at {0, 1}.
    ConfirmBlockPlacement(map, TileType::Block, {0, 1}, {1, 1});
    EXPECT_EQ(RotateInteraction(map, {0, 0}), EditResult::Done);
    EXPECT_FALSE(map.Find<Terrain>({0, 1}));
    // Now stands where the platform would lie after another rotation, and a start can't be
    // replaced.
    ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {1, 0});
    EXPECT_EQ(RotateInteraction(map, {0, 0}), EditResult::Taken);
}

TEST_F(MapEditing, ConnectsObjectsThatAreDroppedOnTheirKind) {
    ConfirmInteractionPlacement(map, UserTeleportAreaSave{}, {0, 0});
    // One placement creates both ends, the second one two cells to the right, and links them.
    EXPECT_EQ(map.Setup().TeleportAreas, (std::vector<MapSetup::Link>{{{0, 0}, {2, 0}}}));
    ConfirmInteractionPlacement(map, UserTeleportAreaSave{}, {0, 5});
    // Dropping an end on one of another pair links the two instead of moving it. Both earlier
    // links go, so {2, 0} and {0, 5} are left without one.
    ReplaceTargetGrid(map, {0, 0}, {2, 5});
    EXPECT_EQ(map.Setup().TeleportAreas, (std::vector<MapSetup::Link>{{{0, 0}, {2, 5}}}));
    ReplaceTargetGrid(map, {0, 0}, {0, 9});
    EXPECT_EQ(map.Setup().TeleportAreas, (std::vector<MapSetup::Link>{{{0, 9}, {2, 5}}}))
        << "expected the connection to move along";
    ClearInteractionInfoOnCell(map, {2, 5});
    EXPECT_TRUE(map.Setup().TeleportAreas.empty());
}

TEST_F(MapEditing, LetsTriggerAreasStartFans) {
    CreateInteractionPlacements(map, UserTriggerAreaSave{}, {0, 0}, {2, 1});
    CreateInteractionPlacements(map, UserTriggerAreaSave{}, {5, 0}, {6, 1});
    ConfirmInteractionPlacement(map, UserWindmillSave{}, {9, 0});
    // The area is 2 by 2 cells, so from {8, -1} it would reach {9, 0}, where the pointer and the
    // fan are. The drop connects them, and the area stays at {5, 0}.
    ReplaceTargetGrid(map, {5, 0}, {8, -1}, Vector2Int{9, 0});  // the pointer is at its upper right cell
    const auto& area = std::get<UserTriggerAreaSave>(map.Find<PlacedObject>({5, 0})->Save);
    const auto& fan = std::get<UserWindmillSave>(map.Find<PlacedObject>({9, 0})->Save);
    EXPECT_TRUE(fan.IsTriggerAction);
    EXPECT_EQ(fan.TriggerID, area.TriggerID);
    EXPECT_EQ(area.TriggerID, 2) << "expected another id than that of the first area";
    EXPECT_EQ(area.Width, 2);
    // Copies the area together with its fan. The new area needs a number of its own and the new
    // fan must follow it, or the copy would react to the original area.
    ASSERT_EQ(CopyAll({{5, 0}, {6, 2}}, {0, 9}), EditResult::Done);
    const int copied = std::get<UserTriggerAreaSave>(map.Find<PlacedObject>({5, 9})->Save).TriggerID;
    EXPECT_EQ(copied, 3);
    EXPECT_EQ(std::get<UserWindmillSave>(map.Find<PlacedObject>({9, 9})->Save).TriggerID, copied);
}

// A map file can contain any numbers.
TEST_F(MapEditing, FindsFreeNumbersForTriggerAreasEvenIfTheHighestIsTaken) {
    const auto numberAt = [&](Vector2Int cell) {
        return std::get<UserTriggerAreaSave>(map.Find<PlacedObject>(cell)->Save).TriggerID;
    };
    {
        UserTriggerAreaSave area;
        // Adding one to the highest number would overflow here, so a free number has to be found
        // in another way.
        area.TriggerID = std::numeric_limits<int32_t>::max();
        const EditedMap::UndoStep undoStep(map);
        map.Set<PlacedObject>({0, 0}, PlacedObject{.Save = area});
    }
    ConfirmInteractionPlacement(map, UserTriggerAreaSave{}, {3, 0});
    EXPECT_EQ(numberAt({3, 0}), 1);
    // Copies the areas at x 0 and 3. With 1 and the maximum taken, the copies get 2 and 3.
    ASSERT_EQ(CopyAll({{0, 0}, {4, 1}}, {0, 9}), EditResult::Done);
    EXPECT_EQ(numberAt({0, 9}), 2);
    EXPECT_EQ(numberAt({3, 9}), 3);
}

TEST_F(MapEditing, LetsFansBlowByThemselvesWithoutTheirArea) {
    const Vector2Int fan{9, 0};
    const auto isWaitingForTrigger = [&] {
        return std::get<UserWindmillSave>(map.Find<PlacedObject>(fan)->Save).IsTriggerAction;
    };
    ConfirmInteractionPlacement(map, UserWindmillSave{}, fan);
    ConfirmInteractionPlacement(map, UserTriggerAreaSave{}, {0, 0});
    ConnectAreaToFan(map, {0, 0}, fan);
    ConfirmInteractionPlacement(map, UserTriggerAreaSave{}, {5, 9});
    // The area lands on the cell of the other one. Although an area is replaced there, it isn't
    // the one that the fan waits for, so the connection must survive.
    ASSERT_EQ(MoveAll({{0, 0}, {1, 1}}, {5, 9}), EditResult::Done)
        << "expected the moved area to replace the other one";
    EXPECT_TRUE(isWaitingForTrigger());
    ClearInteractionInfoOnCell(map, {5, 9});
    EXPECT_FALSE(isWaitingForTrigger());
    // Removing the area and releasing the fan are one edit, so a single Undo brings back both.
    map.Undo();
    EXPECT_TRUE(isWaitingForTrigger());

    // In older maps, a fan may wait for a trigger area that no longer exists.
    {
        const EditedMap::UndoStep undoStep(map);
        // Removes the area directly, because the editor's own operation would also release the
        // fan. The fan keeps a number that no area has, and the next area must not start it by
        // getting the same one.
        map.Remove<PlacedObject>({5, 9});
    }
    ConfirmInteractionPlacement(map, UserTriggerAreaSave{}, {0, 0});
    EXPECT_EQ(GetTriggerOf(map, fan), std::nullopt) << "expected the new area not to start the fan";
}

TEST_F(MapEditing, LetsFansBlowByThemselvesInPlaceOfTheirArea) {
    const Vector2Int fan{9, 0}, area{2, 0};
    // In each case a fan lands on the very area that starts it. The area disappears through that,
    // so a fan that still waited for it would never blow.
    const struct {
        const char* name;
        std::function<void()> edit;
    } cases[] = {
        {"it is moved", [&] { ReplaceTargetGrid(map, fan, area); }},
        {"it is moved with a group",
            [&] {
                // Shifts the fan by {2 - 9, 0} = {-7, 0}, onto the area.
                MoveAll({fan, {1, 1}}, area - fan);
            }},
        {"it is copied",
            [&] {
                CopyAll({fan, {1, 1}}, area - fan);
            }},
        {"another is built like it",
            [&] { ConfirmInteractionPlacement(map, map.Find<PlacedObject>(fan)->Save, area); }},
    };
    for (const auto& each : cases) {
        ConfirmInteractionPlacement(map, UserWindmillSave{}, fan);
        ConfirmInteractionPlacement(map, UserTriggerAreaSave{}, area);
        ConnectAreaToFan(map, area, fan);
        each.edit();
        const PlacedObject* there = map.Find<PlacedObject>(area);
        ASSERT_TRUE(there && there->Type() == InteractionType::Windmill) << each.name;
        EXPECT_FALSE(std::get<UserWindmillSave>(there->Save).IsTriggerAction) << each.name;
        map.Undo();
        // Shows that one Undo restores the area and its connection, which also readies the map for
        // the next case.
        EXPECT_EQ(GetTriggerOf(map, fan), area) << each.name;
    }
}

TEST_F(MapEditing, CombinesTwoBotTriggersOnOneCell) {
    ConfirmInteractionPlacement(map, UserBotTriggerSave{.BotTriggerType = BotTriggerType::Left}, {0, 0});
    ConfirmInteractionPlacement(map, UserBotTriggerSave{.BotTriggerType = BotTriggerType::Jump}, {3, 0});
    // Bot triggers are merged instead of replaced: one object remains on the map, but the file
    // still gets two entries with the same cell.
    EXPECT_EQ(ReplaceTargetGrid(map, {3, 0}, {0, 0}), EditResult::Done);
    EXPECT_FALSE(Has({3, 0}));
    const UserLevelData saved = GetUserLevelDataSaved(map);
    ASSERT_EQ(saved.BotTriggerSaves.size(), 2u);
    EXPECT_EQ(Vector2Int(saved.BotTriggerSaves[1].Grid), Vector2Int());
    EXPECT_EQ(saved.BotTriggerSaves[1].BotTriggerType, BotTriggerType::Jump);
}

// Before an edit, the editor shows a preview and marks the objects that the edit would remove.
TEST_F(MapEditing, CanBePreviewedWithoutAChange) {
    ConfirmBlockPlacement(map, TileType::Block, {0, 0}, {4, 0});
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {2, 1});
    const std::string original = ToMapFile(GetUserLevelDataSaved(map));
    // Empties the lists of changed cells, so that whatever they contain after the preview would
    // come from the preview.
    map.TakeChanged<Terrain>();
    map.TakeChanged<PlacedObject>();
    {
        const EditedMap::TemporaryEdit edit(map);
        EXPECT_EQ(ConfirmBlockPlacement(map, TileType::Block, {2, 0}, {3, 1}), EditResult::Done);
        // The drag covers 4 cells, but {2, 0} and {3, 0} are ground already, which leaves {2, 1}
        // and {3, 1}.
        EXPECT_EQ(edit.AddedContent().All<Terrain>().size(), 2u) << "expected only the half that is new";
        ASSERT_EQ(edit.RemovedObjects().size(), 1u);
        EXPECT_EQ(edit.RemovedObjects()[0].Grid(), (Vector2Int{2, 1}));
    }
    EXPECT_EQ(ToMapFile(GetUserLevelDataSaved(map)), original);
    EXPECT_TRUE(map.TakeChanged<Terrain>().empty() && map.TakeChanged<PlacedObject>().empty());
    // If the preview had left an entry in the history, this would take back that one and the box
    // would stay.
    map.Undo();
    EXPECT_FALSE(Has({2, 1})) << "expected undo to remove the item box";
}

TEST_F(MapEditing, ReportsWhatTheModeStillNeeds) {
    EXPECT_EQ(
        FindMissingParts(map), (std::vector{RequiredPart::Start, RequiredPart::Goal, RequiredPart::Ground}));
    ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {0, 0});
    ConfirmInteractionPlacement(map, UserGoalAreaSave{}, {8, 0});
    ConfirmInteractionPlacement(map, UserGoalAreaSave{}, {12, 0});
    EXPECT_FALSE(Has({8, 0})) << "expected the new goal to replace the first";
    ConfirmInteractionPlacement(map, UserWindmillSave{}, {4, 4});
    EXPECT_EQ(FindMissingParts(map), std::vector{RequiredPart::Ground})
        << "expected a fan not to count as ground";
    ConfirmInteractionPlacement(map, UserOneWayPlatformSave{}, {0, -1});
    EXPECT_TRUE(FindMissingParts(map).empty()) << "expected a platform to count as ground";
    // The block takes the platform's place, so the map still has ground, now of the other kind.
    ConfirmBlockPlacement(map, TileType::Block, {0, -1}, {0, -1});
    EXPECT_TRUE(FindMissingParts(map).empty());
    // Changes what is required: the goal goes, and check points are needed instead. The way back
    // removes the check point and adds a goal, but keeps the start.
    SetGameMode(map, ModeType::Main);
    EXPECT_EQ(FindMissingParts(map), std::vector{RequiredPart::CheckPoints});
    EXPECT_FALSE(Has({12, 0}));
    ConfirmInteractionPlacement(map, UserCheckPointSave{}, {5, 0});
    SetGameMode(map, ModeType::TimeAttack);
    EXPECT_FALSE(Has({5, 0}));
    EXPECT_TRUE(Has({20, 0})) << "expected a new goal";
    EXPECT_TRUE(Has({0, 0}));
}

TEST_F(MapEditing, LetsObjectsRideRails) {
    EXPECT_EQ(CreateRail(map, {0, 0}, {2, 0}), EditResult::Done);
    // Rails may share an end, here {2, 0}. The next but one is refused because its middle, {3, 1},
    // is also the middle of this one.
    EXPECT_EQ(CreateRail(map, {2, 0}, {4, 2}), EditResult::Done);
    EXPECT_EQ(CreateRail(map, {4, 2}, {5, 2}), EditResult::Taken)
        << "expected no rail that is too short to have a middle";
    EXPECT_EQ(CreateRail(map, {2, 2}, {4, 0}), EditResult::Taken) << "expected no rails that cross";
    EXPECT_EQ(ConfirmInteractionPlacement(map, UserMovingPlatformSave{{}, 3}, {1, 0}), EditResult::Done);
    ASSERT_TRUE(map.Find<PlacedObject>({1, 0})->RailRide);
    ChangeRailObjectMode(map, {1, 0});
    // Moving a rail by its beginning takes its other end along, so its middle and the rider go
    // from {1, 0} to {1, -5}. The rider keeps its mode.
    EXPECT_EQ(ReplaceTargetGrid(map, {0, 0}, {0, -5}), EditResult::Done);
    ASSERT_TRUE(Has({1, -5})) << "expected the rider to move along";
    EXPECT_EQ(map.Find<PlacedObject>({1, -5})->RailRide->Mode, RailObjectMode::Reversed);
    ClearInteractionInfoOnCell(map, {0, -5}, RemoveRail);
    // Removing a rail also removes what rides on it.
    EXPECT_FALSE(Has({1, -5}));
}

TEST_F(MapEditing, ExtendsRailsAlongThePointer) {
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {4, 10});
    using Cells = std::vector<Vector2Int>;
    // Points of a track are two cells apart, straight or slanting. From {0, 0}, a pointer at {2,
    // 1} could mean either, and the slope must end as {0, 0}, {2, 2} without a point at {2, 0}.
    // Going back to the previous point drops the last one, while coming back to the first closes a
    // ring. A piece that would cross an earlier one is left out: from {2, 0} to {0, 2} it would
    // pass {1, 1}.
    const struct {
        const char* name;
        Cells pointer, track;
    } cases[] = {
        {"the pointer rests", {{1, 1}}, {{0, 0}}},
        {"the pointer trembles", {{1, 0}, {1, 1}, {2, 1}, {3, 1}, {4, 1}}, {{0, 0}, {2, 0}}},
        {"the pointer goes up a slope", {{1, 1}, {2, 1}, {2, 2}}, {{0, 0}, {2, 2}}},
        {"the pointer goes round a corner", {{2, 0}, {4, 0}, {4, 2}}, {{0, 0}, {2, 0}, {4, 0}, {4, 2}}},
        {"the pointer turns back", {{2, 0}, {4, 0}, {2, 0}}, {{0, 0}, {2, 0}}},
        {"the pointer closes a ring", {{2, 0}, {2, 2}, {0, 2}, {0, 0}},
            {{0, 0}, {2, 0}, {2, 2}, {0, 2}, {0, 0}}},
        {"the pointer crosses the track", {{2, 2}, {2, 0}, {0, 2}}, {{0, 0}, {2, 2}, {2, 0}}},
    };
    for (const auto& c : cases) {
        Cells track{{0, 0}};
        for (const Vector2Int cell : c.pointer) ExtendTrack(map, track, cell);
        EXPECT_EQ(track, c.track) << c.name;
    }
    Cells track{{0, 10}};
    // The piece to {2, 10} is kept although the next one ends at the box and is refused, so the
    // result tells about the last piece that was tried.
    EXPECT_EQ(ExtendTrack(map, track, {4, 10}), EditResult::Taken);
    EXPECT_EQ(track, (Cells{{0, 10}, {2, 10}}));
    // The pointer is two pieces away. The track goes up at a slant first, because the straight way
    // from {2, 10} is blocked.
    ExtendTrack(map, track, {6, 12});
    EXPECT_EQ(track, (Cells{{0, 10}, {2, 10}, {4, 12}, {6, 12}}))
        << "expected the track to lead round the box";
}

TEST_F(MapEditing, AttachesObjectsAcrossARailToItsMiddle) {
    // Objects with a length ride a rail if they lie across it, and are then stored at its middle.
    // Around x 1, three cells reach the upright rail at x 0; around x 2 they cover only x 1 to 3
    // and miss it. A box has no length to reach the middle with and stays where it was put.
    const struct {
        const char* name;
        Vector2Int railEnd, placedAt;
        InteractionSave save;
        bool rides;
    } cases[] = {
        {"on its beginning", {2, 0}, {0, 0}, UserMovingPlatformSave{{}, 3}, true},
        {"on its end", {2, 0}, {2, 0}, UserConveyorBeltSave{{}, 3}, true},
        {"across one that leads up", {0, 2}, {1, 2}, UserMovingPlatformSave{{}, 3}, true},
        {"beside one that leads up", {0, 2}, {2, 2}, UserMovingPlatformSave{{}, 3}, false},
        {"too short for a slanting one", {2, 2}, {1, 2}, UserMovingPlatformSave{{}, 1}, false},
        {"a box on its end", {2, 0}, {2, 0}, UserItemBoxSave{}, false},
    };
    for (const auto& c : cases) {
        EditedMap::TemporaryEdit edit(map);
        ASSERT_EQ(CreateRail(map, {0, 0}, c.railEnd), EditResult::Done);
        EXPECT_EQ(ConfirmInteractionPlacement(map, c.save, c.placedAt), EditResult::Done) << c.name;
        // The rails begin at {0, 0}, so half of the end is the middle: {1, 0}, {0, 1} or {1, 1}.
        const PlacedObject* rider = map.Find<PlacedObject>({c.railEnd.x / 2, c.railEnd.y / 2});
        EXPECT_EQ(rider && rider->RailRide, c.rides) << c.name;
    }
    ASSERT_EQ(CreateRail(map, {0, 0}, {2, 0}), EditResult::Done);
    ConfirmInteractionPlacement(map, UserMovingPlatformSave{{}, 3}, {0, 5});
    EXPECT_EQ(ReplaceTargetGrid(map, {0, 5}, {0, 0}), EditResult::Done) << "expected to drop it on the rail";
    EXPECT_TRUE(Has({1, 0}));
}

TEST_F(MapEditing, MovesAndCopiesAllObjectsInARectangle) {
    ConfirmBlockPlacement(map, TileType::Block, {0, 0}, {2, 0});
    ConfirmInteractionPlacement(map, UserTeleportAreaSave{}, {0, 1});
    ConfirmInteractionPlacement(map, UserCheckPointSave{}, {1, 1});
    // Both ends of the teleporter are in the area, so the copies are linked with each other and
    // not with the originals.
    EXPECT_EQ(CopyAll({{0, 0}, {3, 2}}, {0, 3}), EditResult::Done);
    EXPECT_EQ(map.Setup().TeleportAreas, (std::vector<MapSetup::Link>{{{0, 1}, {2, 1}}, {{0, 4}, {2, 4}}}));
    EXPECT_EQ(map.Setup().CheckPoints, (std::vector<Vector2Int>{{1, 1}, {1, 4}}));
    // The ground moves by one cell and overlaps its own old place, which must not count as
    // something to replace.
    EXPECT_EQ(MoveAll({{0, 0}, {3, 2}}, {1, 0}), EditResult::Done);
    EXPECT_EQ(Drawing({4, 4}), "### \n    \n    \n ###\n");
    EXPECT_EQ(map.Setup().CheckPoints, (std::vector<Vector2Int>{{2, 1}, {1, 4}}));
    map.Undo();
    map.Undo();
    EXPECT_EQ(Drawing({4, 4}), "    \n    \n    \n### \n");

    // Only the right end is in this area. The link must follow it from {2, 1} to {7, 1}.
    EXPECT_EQ(MoveAll({{2, 1}, {1, 1}}, {5, 0}), EditResult::Done);
    EXPECT_EQ(map.Setup().TeleportAreas, (std::vector<MapSetup::Link>{{{0, 1}, {7, 1}}}))
        << "expected the other end to stay and to lead to the new place";
    ConfirmInteractionPlacement(map, UserGoalAreaSave{}, {8, 8});
    // The left end would land on {0 + 8, 1 + 7} = {8, 8}, the cell of the goal. One refused object
    // stops the move for the whole group.
    EXPECT_EQ(MoveAll({{0, 1}, {2, 1}}, {8, 7}), EditResult::Taken);
    EXPECT_EQ(map.Find<PlacedObject>({8, 8})->Type(), InteractionType::GoalArea);
    EXPECT_TRUE(Has({0, 1})) << "expected the whole group to stay";
}

// Like a single object, a moved or copied group replaces what is in its place.
TEST_F(MapEditing, ReplacesWhatIsUnderAMovedGroup) {
    ConfirmBlockPlacement(map, TileType::Block, {0, 0}, {1, 0});
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {0, 1});
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {5, 0});
    ConfirmInteractionPlacement(map, UserPushingBlockSave{}, {0, 5});
    ConfirmBlockPlacement(map, TileType::Block, {6, 6}, {6, 6});
    // The area is one row high, so the box at {0, 1} stays behind. The second block lands on the
    // other box at {5, 0}.
    EXPECT_EQ(MoveAll({{0, 0}, {2, 1}}, {4, 0}), EditResult::Done);
    EXPECT_FALSE(Has({5, 0})) << "expected the wall to replace the box";
    // At {5, 5} the crate also covers {6, 6}.
    EXPECT_EQ(MoveAll({{0, 5}, {1, 1}}, {5, 0}), EditResult::Done);
    EXPECT_FALSE(map.Find<Terrain>({6, 6})) << "expected the crate's upper end to replace the ground";
    EXPECT_EQ(MoveAll({{4, 0}, {2, 1}}, {-4, 0}), EditResult::Done);
    // The copied ground lands on the box that is being copied too. The group must be read
    // completely before anything is replaced, or the box would be missing at {0, 2}.
    EXPECT_EQ(CopyAll({{0, 0}, {2, 2}}, {0, 1}), EditResult::Done);
    EXPECT_EQ(Drawing({2, 3}), "  \n##\n##\n");
    EXPECT_FALSE(Has({0, 1})) << "expected the copy to replace the original";
    EXPECT_TRUE(Has({0, 2}));
}

TEST_F(MapEditing, AttachesGroupsToRailsAndDetachesThem) {
    CreateRail(map, {0, 0}, {2, 0});
    CreateRail(map, {0, 4}, {2, 4});
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {1, 0});
    ChangeRailObjectMode(map, {1, 0});
    const auto ride = [this](Vector2Int cell) { return map.Find<PlacedObject>(cell)->RailRide; };
    // The box leaves the first rail for the middle of the second one, and the next move takes it
    // to a cell without a rail.
    EXPECT_EQ(MoveAll({{1, 0}, {1, 1}}, {0, 4}), EditResult::Done);
    EXPECT_TRUE(ride({1, 4}));
    EXPECT_EQ(MoveAll({{1, 4}, {1, 1}}, {0, 2}), EditResult::Done);
    EXPECT_FALSE(ride({1, 6}));
    EXPECT_EQ(MoveAll({{1, 6}, {1, 1}}, {0, -6}), EditResult::Done);
    // One change makes a new ride Reversed, as in LetsObjectsRideRails. The mode set at the
    // beginning must have gone with the old ride, or this would be the second change.
    ChangeRailObjectMode(map, {1, 0});
    EXPECT_EQ(MoveAll({{0, 0}, {1, 1}}, {0, -3}), EditResult::Done)
        << "expected the whole rail to move, although only its beginning is in the area";
    ASSERT_TRUE(Has({1, -3}) && ride({1, -3}));
    EXPECT_EQ(ride({1, -3})->Mode, RailObjectMode::Reversed);
    const auto& rail = std::get<UserInteractionRailSave>(map.Find<PlacedObject>({0, -3})->Save);
    EXPECT_EQ(Vector2Int(rail.TargetGrid), Vector2Int(2, -3));
}

TEST_F(MapEditing, FramesAGroupAndErasesOnlyItsObjects) {
    ConfirmInteractionPlacement(map, UserConveyorBeltSave{{}, 5}, {0, 0});
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {2, 1});
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {9, 1});
    // Takes in the belt, whose cell is {0, 0}, but not the box at x 2. Five cells around x 0 begin
    // at x -2, so the frame is larger than the selected area.
    const std::optional<PlacedGroup> group = FindGroup(map, {{0, 0}, {1, 2}});
    ASSERT_TRUE(group);
    EXPECT_EQ(group->Frame.Start, Vector2Int(-2, 0));
    EXPECT_EQ(group->Frame.Size, Vector2Int(5, 1));
    EXPECT_EQ(MoveGroup(map, *group, {9, 1}), EditResult::Done);
    EXPECT_FALSE(FindGroup(map, {{20, 0}, {1, 1}}));
    ConfirmInteractionPlacement(map, UserItemBoxSave{}, {9, 2});
    // The group still describes the place before the move and has to be shifted by the same
    // offset. Erasing its objects, not its rectangle, spares the box above the belt.
    EraseGroup(map, group->Moved({9, 1}));
    EXPECT_FALSE(Has({9, 1}));
    EXPECT_TRUE(Has({9, 2}) && Has({2, 1}));
}

TEST_F(MapEditing, NumbersCopiedSavePointsInOrder) {
    for (const int x : {0, 2}) ConfirmInteractionPlacement(map, UserSavePointSave{}, {x, 0});
    EXPECT_EQ(CopyAll({{0, 0}, {3, 1}}, {4, 0}), EditResult::Done);
    // The originals have the numbers 0 and 1, and the copies at x 4 and 6 continue with 2 and 3 in
    // the same order.
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(std::get<UserSavePointSave>(map.Find<PlacedObject>({2 * i, 0})->Save).Index, i);
    EXPECT_EQ(MoveAll({{4, 0}, {1, 1}}, {-4, 0}), EditResult::Done)
        << "expected the moved save point to replace the first one";
    // Number 0 is replaced by the point that had number 2. It stays behind number 1, and the rest
    // close the gap.
    EXPECT_EQ(GetSavePoints(map), (std::vector<Vector2Int>{{2, 0}, {0, 0}, {6, 0}}));
}

TEST_F(MapEditing, KeepsTheOrderOfSavePointsWhenOneReplacesAnother) {
    for (const auto& [from, to] : {std::pair(0, 1), {0, 3}, {2, 3}, {3, 1}}) {
        SCOPED_TRACE(Format("{0} on {1}", from, to));
        std::vector<int> expectedCells = {0, 1, 2, 3};
        // Takes out each point and adds it again as the last one, so that after four rounds the
        // numbers follow the cells, whatever the previous case has left.
        for (const int cell : expectedCells) {
            ClearInteractionInfoOnCell(map, {cell, 0});
            ConfirmInteractionPlacement(map, UserSavePointSave{}, {cell, 0});
        }
        EXPECT_EQ(ReplaceTargetGrid(map, {from, 0}, {to, 0}), EditResult::Done);
        // The replaced point must be erased before the other one takes over its cell, or both
        // would go. For 3 on 1, {0, 1, 2, 3} becomes {0, 2, 3} and then {0, 2, 1}.
        std::erase(expectedCells, to);
        std::ranges::replace(expectedCells, from, to);
        for (int i = 0; i < 3; ++i) {
            const PlacedObject* point = map.Find<PlacedObject>({expectedCells[size_t(i)], 0});
            ASSERT_TRUE(point);
            EXPECT_EQ(std::get<UserSavePointSave>(point->Save).Index, i);
        }
    }
}

// After any sequence of edits, undo leads back through the same maps, and redo forward again.
TEST_F(MapEditing, CanBeUndoneAndRedoneStepByStep) {
    // With a fixed seed, the generator yields the same numbers in each run, so a failing step can
    // be repeated.
    std::mt19937 random(7);
    const auto randomBelow = [&random](int below) { return int(random() % uint32_t(below)); };
    // Keeps to x -12 to 11 and y -8 to 7, so that edits often meet what is already there.
    const auto randomCell = [&] { return Vector2Int{randomBelow(24) - 12, randomBelow(16) - 8}; };
    const auto bytes = [this] { return ToMapFile(GetUserLevelDataSaved(map)); };
    const auto randomObject = [&]() -> std::optional<Vector2Int> {
        const auto& all = map.All<PlacedObject>();
        if (all.empty()) return {};
        return std::next(all.begin(), randomBelow(int(all.size())))->first;
    };
    // Each entry of the included list adds a comma and an empty save. The monostate only gives the
    // first comma something to follow, and the choice below skips it by starting at index 1.
    const std::vector<InteractionSave> kinds = {std::monostate()
#define MAP_OBJECT(kind, number, saves, Save) \
    , Save {}
#include "data/maps/MapObjects.inc"
    };
    std::vector<std::string> maps{bytes()};
    for (int i = 0; i < 3000; ++i) {
        const std::optional<Vector2Int> object = randomObject();
        switch (randomBelow(12)) {
            case 0:
            case 1:
                ConfirmBlockPlacement(map, TileType(randomBelow(5)), randomCell(), randomCell());
                break;
            case 2:
                ConfirmEraser(map, randomCell(), randomCell());
                break;
            case 3:
            case 4:
                CreateInteractionPlacements(
                    map, kinds[size_t(1 + randomBelow(int(kinds.size()) - 1))], randomCell(), randomCell());
                break;
            case 5:
                if (object) ReplaceTargetGrid(map, *object, randomCell());
                break;
            case 6:
                if (object) RotateInteraction(map, *object);
                break;
            case 7: {
                const Vector2Int start = randomCell();
                // Each coordinate of the end differs by -2, 0 or 2, so a rail without any length
                // is tried too.
                CreateRail(map, start, start + Vector2Int{2 * randomBelow(3) - 2, 2 * randomBelow(3) - 2});
                break;
            }
            case 8:
                InstantiateDecorationById(map, 1 + randomBelow(6), randomCell());
                break;
            case 9:
                if (object) ChangeRailObjectMode(map, *object);
                break;
            case 10:
                if (randomBelow(2))
                    CopyAll(CellArea::Between(randomCell(), randomCell()), randomCell());
                else
                    MoveAll(CellArea::Between(randomCell(), randomCell()), randomCell());
                break;
            case 11:
                // Gives the odd lengths 1, 3, 5 and 7.
                if (object) Resize(*object, 1 + 2 * randomBelow(4));
                break;
        }
        // A failed ASSERT in the helper leaves only the helper. This check is what stops the test
        // at the step that broke a rule.
        ASSERT_NO_FATAL_FAILURE(ExpectNoOverlaps()) << "after step " << i;
        std::string now = bytes();
        // Edits that were refused or had no effect aren't recorded. As the way back calls Undo
        // once per recorded map, such edits must not leave an entry in the history.
        if (now != maps.back()) maps.push_back(std::move(now));
        if (i % 100 == 0) {
            // Also loads and saves the map now and then, which must give the same bytes.
            EXPECT_EQ(
                ToMapFile(GetUserLevelDataSaved(LoadLevelFromData(GetUserLevelDataSaved(map)))), maps.back());
        }
    }
    // Makes sure that enough of the 3000 edits had an effect for the way back to mean something.
    ASSERT_GT(maps.size(), 1000u);
    // The step is lowered before the body runs: with 3 maps it is 1 and then 0, and the last map
    // is where the way begins.
    for (size_t step = maps.size() - 1; step-- > 0;) {
        ASSERT_TRUE(map.Undo());
        // Comparing with true keeps the contents of two whole map files out of the failure
        // message.
        ASSERT_EQ(bytes() == maps[step], true) << "step " << step << " back";
    }
    for (size_t step = 1; step < maps.size(); ++step) {
        ASSERT_TRUE(map.Redo());
        ASSERT_EQ(bytes() == maps[step], true) << "step " << step << " again";
    }
}

}  // namespace
}  // namespace Orvanta
