/*
 * Plays the map editor as a user would, by touching buttons, drawing on the map and pressing keys,
 * and then compares the edited map, the files or the screen with what should have happened. The
 * fixture owns a backend and a folder of shared maps, so several players, or one player after a
 * restart, can meet the same maps. Tests run frames between input and check because the editor
 * handles input once per frame. Code that reads the editor or other parts of the game runs inside
 * the game through On.
 */
#include <filesystem>

#include "BackendServer.h"
#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "core/Files.h"
#include "editor/EditorPlayer.h"
#include "editor/MapAnnotations.h"
#include "editor/UserLevelEditorController.h"
#include "editor/screens/PaletteUI.h"
#include "editor/screens/UserLevelEditorUI.h"
#include "editor/tools/Tools.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/EditorGhost.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Paths.h"
#include "level/editor/Triggers.h"
#include "level/format/MapFormat.h"
#include "level/spawner/LevelSpawner.h"
#include "level/storage/FolderMapStore.h"
#include "level/storage/MapUtils.h"
#include "level/theme/Scenery.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapDetailPopupUI.h"
#include "lobby/world/cards/MapSlotUI.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "online/EditorFiles.h"
#include "screens/Pointer.h"
#include "show/WorldText.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"
#include "view/CameraRig.h"

namespace Orvanta {
namespace {

class MapEditor : public testing::Test {
protected:
    // Leaves the editor open with a loaded map called "Bouncy Hill". Other tests look for the map,
    // its file or its draft by this name.
    void CreateMap(TestClient& game) {
        game.On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
        ASSERT_TRUE(game.WaitsFor("_btnCreateMap"));
        game.Touch("_btnCreateMap");
        ASSERT_TRUE(game.WaitsFor("_inputNewLevelName"));
        game.Type("Bouncy Hill");
        game.Touch("_btnConfirm");
        ASSERT_TRUE(game.WaitsFor("_btnBlocks"));
        // A widget covers the middle of the screen until the map has loaded. Drawing before that
        // would touch the widget instead of the map.
        ASSERT_TRUE(game.RunUntil([] { return !IsOverWidget({960, 600}); }, 10)) << "the map didn't load";
    }
    // Builds a step with a spring in front of it.
    void Build(EditorPlayer& player, const std::function<SimulatedFinger()>& hand) {
        // Takes a function for the hand, so that each drag starts with a new one and the caller
        // chooses between mouse and finger. The result is 4 x 3 ground cells from {8, 0} to {11,
        // 2} and a spring at {5, 0}, which later checks rely on.
        TestClient& game = player.Game;
        ASSERT_NO_FATAL_FAILURE(CreateMap(game));
        game.Touch("_btnBlocks");
        game.RunFrames(2);
        game.On([] {
            // The first point lies on the bar at the bottom. The second one is further right,
            // where the map has to stay reachable.
            EXPECT_TRUE(IsOverWidget({250, 100}));
            EXPECT_FALSE(IsOverWidget({1700, 100})) << "the bar with ground should be short";
        });
        player.Draw(hand(), {8, 0}, {11, 2});
        game.Touch("_btnObjects");
        player.Draw(hand(), {5, 0}, {5, 0});
        game.On([] {
            const EditedMap& map = Editor().Map();
            EXPECT_TRUE(map.Find<Terrain>({8, 0}) && map.Find<Terrain>({11, 2}));
            ASSERT_TRUE(map.Find<PlacedObject>({5, 0}));
            EXPECT_EQ(map.Find<PlacedObject>({5, 0})->Type(), InteractionType::JumpSpring);
        });
    }
    // Plays the map in the editor, returns, and saves it. The test run must not change the map.
    void TryAndSave(EditorPlayer& player) {
        TestClient& game = player.Game;
        // The state number stands for the content of the map here: if it is the same after the
        // run, nothing was edited.
        const int before = game.On([] { return Editor().Map().State(); });
        game.Touch("_btnPlay");
        ASSERT_TRUE(game.RunUntil([] { return bool(*OVHeroController::Local); }, 5));
        // The last column of the step is 11 and ends at x = 12, so the runner has passed the whole
        // step.
        EXPECT_TRUE(player.RunsUntil([] {
            const OVHeroController* runner = OVHeroController::Local->Get();
            return runner && runner->Object().Position().x > 12;
        }));
        game.Touch("_btnClose");
        ASSERT_TRUE(game.WaitsFor("_btnSave"));
        EXPECT_EQ(game.On([] { return Editor().Map().State(); }), before);
        game.Touch("_btnSave");
        // Saving takes several frames. The editor stops asking for a save when it is done.
        EXPECT_TRUE(game.RunUntil([] { return !Editor().IsRequireSave(); }, 10));
    }

    // Declared in the fixture so that they outlive the players of a test. What one player saved or
    // published is still there when the next game starts.
    BackendServer backend{{.Folder = FreshFolder()}};
    std::string sharedMaps = FreshFolder();
};

// Follows a map through its whole life: Kim builds, tries, saves and submits it, then Lea finds it
// in the list, finishes it and gets its best record.
TEST_F(MapEditor, PublishesAMapThatAnotherPlayerCanRun) {
    {
        // Kim's game ends with this block. What Lea sees later can only come from the backend and
        // the folder of shared maps.
        EditorPlayer kim(backend, sharedMaps, "Kim");
        ASSERT_NO_FATAL_FAILURE(Build(kim, &SimulatedFinger::Mouse));
        ASSERT_NO_FATAL_FAILURE(TryAndSave(kim));
        kim.Game.Touch("_btnQuit");
        ASSERT_TRUE(kim.Game.WaitsFor("_btnReturnToLobby"));
        // Escape should close only the question about leaving. The buttons of the editor being
        // back shows that the map is still open.
        kim.Game.Press("<Keyboard>/escape");
        ASSERT_TRUE(kim.Game.Sees("_btnSave")) << "Escape should return to the editor";
        kim.Game.Touch("_btnQuit");
        ASSERT_TRUE(kim.Game.WaitsFor("_btnReturnToLobby"));
        kim.Game.Touch("_btnReturnToLobby");
        ASSERT_TRUE(kim.Game.GoesToTheLobby());
        kim.Game.On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
        ASSERT_TRUE(kim.Game.WaitsFor("_btnSlot"));
        kim.Game.Touch("_btnSlot");
        ASSERT_TRUE(kim.Game.WaitsFor("_btnSubmit"));
        kim.Game.Touch("_btnSubmit");
        ASSERT_TRUE(kim.Game.WaitsFor("_btnCancel"));
        kim.Game.RunFrames(30);
        kim.Game.Touch("_btnConfirm");
        ASSERT_TRUE(kim.Game.WaitsFor("_closeBtn"));
        EXPECT_EQ(kim.Game.Reads("_txtPublishStatus"), "Published");
    }
    EditorPlayer lea(backend, sharedMaps, "Lea");
    lea.Game.On([] { LyrithWorldUI::Open(LyrithWorldMenu::Maps); });
    // The list arrives some time after the screen opens, and FirstMap is null until then.
    ASSERT_TRUE(lea.Game.RunUntil([&] { return lea.FirstMap() != nullptr; }, 10));
    EXPECT_EQ(lea.Game.On([&] { return lea.Maps().front().Entry.mapname(); }), "Bouncy Hill");
    lea.Game.On([&] { SimulatedFinger().Click(Widget(*lea.FirstMap()->FindBelow("_btnPlay"))); });
    // The phase alone isn't enough, because the runner is needed as well before the keys can move
    // anyone.
    const auto isRunning = [] {
        return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local;
    };
    ASSERT_TRUE(lea.Game.RunUntil(isRunning));
    // Keeps running and jumping to the right until the phase changes, which happens when the
    // runner reaches the goal.
    EXPECT_TRUE(lea.RunsUntil([&] { return OV::CurrentPhase() != GamePhase::Running; }))
        << "the race should end at the goal";
    ASSERT_TRUE(lea.Game.WaitsFor("_btnLobby"));
    lea.Game.Touch("_btnLobby");
    ASSERT_TRUE(lea.Game.GoesToTheLobby());
    lea.Game.On([] { LyrithWorldUI::Open(LyrithWorldMenu::Maps); });
    ASSERT_TRUE(lea.Game.RunUntil([&] { return lea.FirstMap() != nullptr; }, 10));
    lea.Game.On([&] { SimulatedFinger().Click(Widget(*lea.FirstMap()->FindBelow("_btnSlot"))); });
    // The popup and the record in it appear at different times, so each may still be missing. A
    // missing one means "not yet" and lets RunUntil try again.
    const auto isBest = [] {
        const MapDetailPopupUI* popup = UIManager::Instance().GetUI<MapDetailPopupUI>();
        const GameObject* record = popup ? popup->Object().FindBelow("_bestRecordIndicator") : nullptr;
        return record && Text(*record->FindBelow("_txtRunnerTag")).Get().starts_with("Lea");
    };
    EXPECT_TRUE(lea.Game.RunUntil(isBest, 10));
}

// Opens the map from the list of the player's maps, and expects that it still has its unsaved changes.
void ExpectUnsavedMap(TestClient& player, const char* status = "Not saved yet") {
    ASSERT_TRUE(player.GoesToTheLobby());
    player.On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
    ASSERT_TRUE(player.WaitsFor("_btnSlot"));
    player.Touch("_btnSlot");
    ASSERT_TRUE(player.WaitsFor("_btnEdit"));
    // Read before the editor opens, because the status belongs to the popup of the map. A
    // published map with a draft still says "Published", so the caller passes the text.
    EXPECT_EQ(player.Reads("_txtPublishStatus"), status);
    player.Touch("_btnEdit");
    ASSERT_TRUE(player.WaitsFor("_btnBlocks"));
    player.On([] {
        // This is the last corner of the step from Build. An empty new map wouldn't have it.
        EXPECT_TRUE(Editor().Map().Find<Terrain>({11, 2}));
        EXPECT_TRUE(Editor().IsRequireSave());
    });
}

TEST_F(MapEditor, DoesntOverwriteAMapThatWasPublishedMeanwhile) {
    const std::string device = FreshFolder();
    // Reads the map file of the signed-in account, so it has to run inside the game.
    const auto savedMap = [] {
        const std::string& creator = UserDataManager::Instance().UserData.UserId;
        return ReadFile(MapUtils::MapLocalPath(creator, "Bouncy Hill") + ".lm");
    };
    {
        EditorPlayer kim(backend, sharedMaps, "Kim", device);
        TestClient& game = kim.Game;
        ASSERT_NO_FATAL_FAILURE(Build(kim, &SimulatedFinger::Mouse));
        ASSERT_NO_FATAL_FAILURE(TryAndSave(kim));
        // Sends the request straight to the backend while the editor stays open with the same map.
        // This is like publishing from another device in the meantime.
        const auto submitted = game.On([] {
            Frontend::SubmitMapRequest request;
            request.set_mapname("Bouncy Hill");
            return FrontendServiceClient::Instance().Call(Calls::Map::SubmitMap, request);
        });
        ASSERT_TRUE(game.RunUntil([&] { return submitted.Done(); }, 10));
        const std::string before = game.On(savedMap);
        game.Touch("_btnBlocks");
        kim.Draw(SimulatedFinger::Mouse(), {9, 5}, {9, 5});
        game.Touch("_btnSave");
        // The attempt to save should end in a message. The file must be the same as before, and
        // the editor must still hold the change as unsaved.
        ASSERT_TRUE(game.WaitsFor("_closeBtn"));
        EXPECT_EQ(game.On(savedMap), before);
        EXPECT_TRUE(game.On([] { return Editor().IsRequireSave(); }));
    }
    // Starts again on the same device. The block at {9, 5} was never saved, so it can only come
    // from the draft.
    TestClient kim(backend.Address(), backend.Certificate(), device, SceneType::LOBBY);
    ASSERT_NO_FATAL_FAILURE(ExpectUnsavedMap(kim, "Published"))
        << "the editor should open the published map with unsaved changes";
    kim.On([] { EXPECT_TRUE(Editor().Map().Find<Terrain>({9, 5})); });
}

TEST_F(MapEditor, CanBeUsedWithAFinger) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(Build(kim, [] { return SimulatedFinger(); }));
    // Two fingers move the view and build nothing.
    const auto view = [] { return MainCamera().OnPlane(Camera::Screen * 0.5f).x; };
    // Compared before and after the gesture, this shows whether the fingers built or changed
    // something.
    const auto state = [] { return Editor().Map().State(); };
    const float before = kim.Game.On(view);
    const int objects = kim.Game.On([] { return GetInteractionCount(Editor().Map()); });
    const int built = kim.Game.On(state);
    // Both fingers are down before either moves, with frames in between, so the editor can tell
    // the gesture from drawing with one finger.
    kim.Game.On([&] {
        SimulatedFinger one, other;
        one.Press({900, 600});
        other.Press({1200, 600});
        kim.Game.RunFrames(2);
        one.MoveBy({-300, 0});
        other.MoveBy({-300, 0});
        kim.Game.RunFrames(2);
    });
    kim.Game.RunFrames(60);
    // Moving the fingers to the left pulls the map along, so the middle of the view ends further
    // right on the map.
    EXPECT_GT(kim.Game.On(view), before + 2);
    // The ghost has a child called "Cells" only while it shows a cursor.
    const auto isCursorShown = [] {
        return LoadedScenes().GetAll<EditorGhost>().front()->Object().Find("Cells") != nullptr;
    };
    EXPECT_FALSE(kim.Game.On(isCursorShown)) << "the cursor should disappear with the finger";
    EXPECT_EQ(kim.Game.On(state), built);
    // An object that is erased during a drag doesn't reappear when the drag ends.
    const Vector2 spring = kim.Game.On([] { return MainCamera().ToScreen(CellArea{{5, 0}}.Middle()).xy(); });
    SimulatedFinger mouse = SimulatedFinger::Mouse();
    kim.Game.On([&] { mouse.Press(spring); });
    kim.Game.RunFrames(2);
    // The drag is still going on when Delete is pressed. The release must not put the spring down
    // at its new place, so there is one object fewer than before.
    kim.Game.On([&] { mouse.MoveBy({0, 200}); });
    kim.Game.RunFrames(2);
    kim.Game.Press("<Keyboard>/delete", 2);
    kim.Game.On([&] { mouse.Release(); });
    kim.Game.RunFrames(2);
    EXPECT_EQ(kim.Game.On([] { return GetInteractionCount(Editor().Map()); }), objects - 1);
    // Brings the spring back, since the next check clicks on it.
    kim.Game.On([] { Editor().Undo(); });
    // A click doesn't move the object, even if the mouse moved, pressed and released between two frames.
    kim.Game.On([&] { mouse.MoveTo(spring + Vector2{0, 200}); });
    // The editor has to see the mouse away from the spring first. Otherwise the click below would
    // contain no movement.
    kim.Game.RunFrames(2);
    const int stateBeforeClick = kim.Game.On(state);
    // Moves 200 down, presses and releases without a frame in between. The editor must not take
    // the distance from the last frame for a drag.
    kim.Game.On([&] { mouse.Click(spring); });
    kim.Game.RunFrames(2);
    EXPECT_EQ(kim.Game.On(state), stateBeforeClick);
    // A press counts even if it follows the last release within one frame.
    const auto blocks = [] { return Editor().Map().All<Terrain>().size(); };
    const size_t blocksBefore = kim.Game.On(blocks);
    kim.Game.On([] { Editor().ChoosePiece({.Kind = PieceKind::Ground}); });
    kim.Game.RunFrames(2);
    kim.Game.On([&] { mouse.Press({960, 600}); });
    kim.Game.RunFrames(2);
    // The release and the next press happen before the editor sees either. Both presses should
    // still build, one cell each, so two cells are added in total.
    kim.Game.On([&] { mouse.Release().Press({1100, 600}); });
    kim.Game.RunFrames(2);
    kim.Game.On([&] { mouse.Release(); });
    kim.Game.RunFrames(2);
    EXPECT_EQ(kim.Game.On(blocks), blocksBefore + 2);
    // Each press was a step of its own, so it takes two steps to get back to the number of cells
    // from before.
    kim.Game.On([] {
        Editor().Undo();
        Editor().Undo();
    });
    // The right button moves the view until it is released, even if the left one is clicked meanwhile.
    const float viewBefore = kim.Game.On(view);
    // Holds the right button during a complete click of the left one. If that click ended the
    // movement, the following 300 to the right would leave the view where it is.
    kim.Game.On([&] { kim.Game.Hands().Press("<Mouse>/rightButton"); });
    kim.Game.RunFrames(2);
    kim.Game.On([&] { mouse.Click({1100, 600}); });
    kim.Game.RunFrames(2);
    kim.Game.On([&] { mouse.MoveBy({300, 0}); });
    kim.Game.RunFrames(60);
    kim.Game.On([&] { kim.Game.Hands().Release("<Mouse>/rightButton"); });
    EXPECT_LT(kim.Game.On(view), viewBefore - 2);
    // The left click during the movement must not have built anything either.
    EXPECT_EQ(kim.Game.On(blocks), blocksBefore);
    // Undoing a move also removes the selection, because another object may be in that area now.
    kim.Game.On([] {
        // Selects the step and drags it from {9, 1} to {9, 4}, which is three cells up. Its corner
        // {11, 2} is then at {11, 5}, and after the Undo it is back without a selected area.
        Editor().ChooseSelectTool();
        Editor().TouchOn({8, 0});
        Editor().TouchOff({11, 2});
        Editor().TouchOn({9, 1});
        Editor().TouchOff({9, 4});
        EXPECT_TRUE(Editor().IsGroupSelected());
        EXPECT_TRUE(Editor().Map().Find<Terrain>({11, 5}));
        Editor().Undo();
        EXPECT_FALSE(Editor().SelectedArea());
        EXPECT_TRUE(Editor().Map().Find<Terrain>({11, 2}));
    });
    // After all these gestures and undone changes, the map must still be playable and possible to
    // save.
    ASSERT_NO_FATAL_FAILURE(TryAndSave(kim));
}

TEST_F(MapEditor, UnselectsAGroupWhenThePlayerPressesAnObjectOutsideOfIt) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(Build(kim, &SimulatedFinger::Mouse));
    // These are the cells that Build fills, and the start of a new map.
    const Vector2Int spring{5, 0}, firstBlock{8, 0}, lastBlock{11, 2}, start{0, 0};
    const auto drag = [&](Vector2Int from, Vector2Int to) { kim.Draw(SimulatedFinger::Mouse(), from, to); };
    // A drag that ends in the cell where it began is a click.
    const auto click = [&](Vector2Int cell) { drag(cell, cell); };
    const auto hasObject = [&](Vector2Int cell) {
        return kim.Game.On([cell] { return Editor().Map().Find<PlacedObject>(cell) != nullptr; });
    };
    const auto hasBlock = [&](Vector2Int cell) {
        return kim.Game.On([cell] { return Editor().Map().Find<Terrain>(cell) != nullptr; });
    };
    const auto isGroupSelected = [&] { return kim.Game.On([] { return Editor().IsGroupSelected(); }); };
    // Switches to the tool that selects, so the drags below mark or move objects instead of
    // building ground.
    kim.Press({"<Keyboard>/digit1"});
    drag(firstBlock, lastBlock);
    EXPECT_TRUE(isGroupSelected());
    click(spring);
    // The click on the spring should have replaced the group as the selection. The first Delete
    // erases the spring, and the second must find nothing selected.
    kim.Press({"<Keyboard>/delete", "<Keyboard>/delete"});
    EXPECT_FALSE(hasObject(spring));
    EXPECT_TRUE(hasBlock(firstBlock)) << "the second Delete shouldn't erase the group";
    kim.Game.On([] { Editor().Undo(); });
    EXPECT_TRUE(hasObject(spring));
    drag(firstBlock, lastBlock);
    // Escape gives up the selection, so Delete has nothing to erase.
    kim.Press({"<Keyboard>/escape", "<Keyboard>/delete"});
    EXPECT_TRUE(hasBlock(firstBlock));

    // A press on an object of the group moves the whole group.
    drag(lastBlock, spring);
    // The group reaches from {5, 0} to {11, 2} and now includes the spring. Pulling the spring up
    // by three moves the last block to {11, 5} as well.
    drag(spring, spring + Vector2Int{0, 3});
    EXPECT_TRUE(isGroupSelected());
    EXPECT_TRUE(hasObject(spring + Vector2Int{0, 3}) && hasBlock(lastBlock + Vector2Int{0, 3}));
    kim.Game.On([] { Editor().Undo(); });

    // The group can't be moved to the start, and stays selected. Then the player drags the start over the
    // spring, which is outside of the group.
    drag(firstBlock, lastBlock);
    drag(firstBlock, start);
    EXPECT_TRUE(isGroupSelected());
    // The start isn't part of the group, so pressing it drops the selection and drags the start
    // alone. The blocks stay where they are.
    drag(start, spring);
    EXPECT_FALSE(isGroupSelected());
    EXPECT_TRUE(hasBlock(firstBlock));
    EXPECT_EQ(kim.Game.On([] { return Editor().Map().Setup().SpawnPoint; }), spring);
}

TEST_F(MapEditor, BuildsNothingBetweenTheButtonsOfABar) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    game.Touch("_btnObjects");
    game.RunFrames(20);
    // Clicks at a point of the screen and tells whether that changed the map.
    const auto hasBuiltAt = [&](Vector2 point) {
        const auto state = [] { return Editor().Map().State(); };
        const int before = game.On(state);
        game.On([&] { SimulatedFinger::Mouse().Click(point); });
        game.RunFrames(2);
        return game.On(state) != before;
    };
    // Proves that such a click builds on open ground. Without this, the checks of the gaps would
    // also pass if no click ever built anything.
    ASSERT_TRUE(hasBuiltAt({960, 600}));

    struct Gap {
        std::string where;
        Vector2 middle;
    };
    // Takes the gaps from the real positions of the widgets, so the test still hits them when the
    // layout changes.
    const std::vector<Gap> gaps = game.On([] {
        const GameObject& screen = UIManager::Instance().GetUI<UserLevelEditorUI>()->Object();
        const auto find = [&](const char* name) { return Widget(*screen.FindBelow(name)); };
        // Finds the middle between two neighbours. If the left one is centred at 100 and the right
        // one at 200, both 80 wide, the gap goes from 140 to 160 and its middle is 150.
        const auto beside = [](const char* where, const Widget& left, const Widget& right) {
            const float end = left.Middle().x + left.Size().x / 2,
                        start = right.Middle().x - right.Size().x / 2;
            return Gap{where, {(end + start) / 2, left.Middle().y}};
        };
        // The same for widgets above each other. Heights grow upwards, so the gap lies between the
        // lower edge of the high one and the upper edge of the low one.
        const auto below = [](const char* where, const Widget& high, const Widget& low) {
            const float end = high.Middle().y - high.Size().y / 2, start = low.Middle().y + low.Size().y / 2;
            return Gap{where, {high.Middle().x, (end + start) / 2}};
        };
        const std::vector<GameObject*>& tabs = find("_categories").Object().Children();
        return std::vector{beside("tabs", Widget(*tabs[0]), Widget(*tabs[1])),
            below("tabs and pieces", Widget(*tabs[0]), find("_pieces")),
            below("recent pieces and pieces", find("_recent"), find("_pieces")),
            below("tools", find("_btnSelect"), find("_btnEraser")),
            beside("buttons on the left", find("_btnQuit"), find("_btnUndo")),
            beside("buttons on the right", find("_btnMap"), find("_btnSave"))};
    });
    for (const Gap& gap : gaps) EXPECT_FALSE(hasBuiltAt(gap.middle)) << gap.where;
}

TEST_F(MapEditor, KeepsTheSceneryWhenAMapIsRenamed) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(CreateMap(kim.Game));
    // Describes the scenery as text, so that two maps can be compared. Both sides use the theme of
    // the open map, and only the map data differs.
    const auto sceneryOf = [](const UserLevelData& map) {
        return Scenery::Of(map, ThemeOf(Editor().Map())).ToText();
    };
    // Taken from the data that a save would write, before the map gets its first new name.
    const std::string before = kim.Game.On([&] { return sceneryOf(GetUserLevelDataSaved(Editor().Map())); });
    for (const char* name : {"Hill 2", "Hill 3", "Hill 4"}) {
        kim.Game.On([name] { Editor().SaveLevel(name); });
        ASSERT_TRUE(kim.Game.RunUntil([] { return !Editor().IsRequireSave(); }, 10));
        kim.Game.On([&] {
            const std::string& creator = UserDataManager::Instance().UserData.UserId;
            const std::string file = ReadFile(MapUtils::MapLocalPath(creator, name) + ".lm");
            // Reads the saved file back instead of asking the editor, because players get the
            // scenery from the file.
            EXPECT_EQ(sceneryOf(*FromMapFile<UserLevelData>(file)), before) << name;
        });
    }
}

TEST_F(MapEditor, CanBeUsedWithTheKeyboardAlone) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    // Counts ground and objects together, so each check can tell which of the two a key has
    // placed.
    const auto sizes = [] {
        const EditedMap& map = Editor().Map();
        return std::pair(map.All<Terrain>().size(), map.All<PlacedObject>().size());
    };
    const auto [blocks, objects] = game.On(sizes);
    game.On([] { PlayerInput().DeviceInUse = InputDeviceKind::Keyboard; });
    // Selects ground; the cursor starts in the middle of the view.
    kim.Press({"<Keyboard>/digit3", "<Keyboard>/upArrow"});
    const auto isCursorShown = [] {
        return LoadedScenes().GetAll<EditorGhost>().front()->Object().Find("Cells") != nullptr;
    };
    EXPECT_TRUE(game.On(isCursorShown));
    // Tab moves the focus from the map to the buttons, and the second Tab moves it back.
    kim.Press({"<Keyboard>/tab"});
    EXPECT_FALSE(game.On(isCursorShown)) << "the cursor should be hidden while the buttons have the focus";
    kim.Press({"<Keyboard>/tab"});
    // Enter stays down while the cursor moves two cells to the right. This draws a line of three
    // cells, with the one where it began.
    game.On([&] { game.Hands().Press("<Keyboard>/enter"); });
    game.RunFrames(2);
    kim.Press({"<Keyboard>/rightArrow", "<Keyboard>/rightArrow"});
    game.On([&] { game.Hands().Release("<Keyboard>/enter"); });
    game.RunFrames(2);
    EXPECT_EQ(game.On(sizes).first, blocks + 3);
    // On a slow machine, all these keys arrive between two frames.
    game.On([&] {
        constexpr Control up = "<Keyboard>/upArrow", enter = "<Keyboard>/enter";
        // Places ground one cell up and then again two cells further up, so two cells are added.
        // Each key is already released when the editor looks, so it has to handle them in order
        // and not just ask which keys are down.
        for (const Control key : {up, enter, up, up, enter}) {
            game.Hands().Press(key);
            game.Hands().Release(key);
        }
    });
    game.RunFrames(2);
    EXPECT_EQ(game.On(sizes).first, blocks + 5);
    // The first keys go to the objects, into the bar, one piece to the right, and choose it. The
    // next ones move the cursor and place that piece on the map.
    kim.Press({"<Keyboard>/digit4", "<Keyboard>/tab", "<Keyboard>/rightArrow", "<Keyboard>/enter"});
    kim.Press({"<Keyboard>/upArrow", "<Keyboard>/enter"});
    EXPECT_EQ(game.On(sizes).second, objects + 1);
    EXPECT_EQ(
        game.On([] { return Editor().ChosenPiece()->InteractionType; }), InteractionType::SmallBoostPad);
    // Starts a test run and leaves it again, also without the mouse.
    kim.Press({"<Keyboard>/p"});
    EXPECT_TRUE(game.RunUntil([] { return bool(*OVHeroController::Local); }, 5));
    kim.Press({"<Keyboard>/escape"});
    EXPECT_TRUE(game.WaitsFor("_btnSave"));
}

// While the mouse points at the map, no cell is selected.
TEST_F(MapEditor, PreviewsOneCellIfEnterWasPressedBeforeACellWasSelected) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    const auto useKeyboard = [] { PlayerInput().DeviceInUse = InputDeviceKind::Keyboard; };
    // Counts the cells that the ghost shows, with 0 for a hidden cursor.
    const auto countPreviewedCells = [] {
        const GameObject* cells = LoadedScenes().GetAll<EditorGhost>().front()->Object().Find("Cells");
        return cells ? cells->Children().size() : 0;
    };
    game.On(useKeyboard);
    kim.Press({"<Keyboard>/digit3", "<Keyboard>/upArrow"});  // selects ground
    kim.Draw(SimulatedFinger::Mouse(), {11, 1}, {11, 1});
    // Drawing with the mouse made it the device in use, so this goes back to the keyboard without
    // selecting a cell.
    game.On(useKeyboard);
    game.On([&] { game.Hands().Press("<Keyboard>/enter"); });
    game.RunFrames(2);
    // The arrow selects the first cell while Enter is already down. There is no cell where a line
    // could have started, so the preview must be this one cell.
    kim.Press({"<Keyboard>/upArrow"});
    EXPECT_EQ(game.On(countPreviewedCells), 1u);
    game.On([&] { game.Hands().Release("<Keyboard>/enter"); });
}

TEST_F(MapEditor, CanBeUsedWithAGamepad) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    const auto blocks = [] { return Editor().Map().All<Terrain>().size(); };
    const size_t before = game.On(blocks);
    game.On([] { PlayerInput().DeviceInUse = InputDeviceKind::Gamepad; });
    // The first button moves to the pieces and the second one chooses the piece that has the
    // focus.
    kim.Press({"<Gamepad>/buttonNorth", "<Gamepad>/buttonSouth"});
    EXPECT_TRUE(game.On([] { return Editor().ChosenPiece().has_value(); }))
        << "keys should select ground first";
    // Selects ground again and places it.
    kim.Press({"<Gamepad>/buttonNorth", "<Gamepad>/buttonSouth", "<Gamepad>/buttonSouth"});
    EXPECT_EQ(game.On(blocks), before + 1);
    // The left shoulder button undoes the placement and the right one repeats it.
    kim.Press({"<Gamepad>/leftShoulder"});
    EXPECT_EQ(game.On(blocks), before);
    kim.Press({"<Gamepad>/rightShoulder"});
    EXPECT_EQ(game.On(blocks), before + 1);
    // The same button goes back one level at a time: first it puts the piece away, and only
    // without a piece does it leave the editor.
    kim.Press({"<Gamepad>/buttonEast"});
    EXPECT_FALSE(game.On([] { return Editor().ChosenPiece().has_value(); }));
    kim.Press({"<Gamepad>/buttonEast"});
    EXPECT_TRUE(game.WaitsFor("_btnConfirm")) << "the editor should ask before it closes";
}

TEST_F(MapEditor, EditsThePathOfAPlatform) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    const Vector2Int platform{2, 4};
    game.On([&] {
        Editor().ChoosePiece({.Kind = PieceKind::Object, .InteractionType = InteractionType::MovingPlatform});
    });
    const auto touch = [&kim](
                           Vector2Int from, Vector2Int to) { kim.Draw(SimulatedFinger::Mouse(), from, to); };
    // The path begins with the cell of the platform itself, so a platform without any points has a
    // path of one cell.
    const auto path = [&] { return GetPath(*Editor().Map().Find<PlacedObject>(platform)); };
    touch(platform, platform);
    game.Touch("_btnPath");
    // Each step continues with the path of the step before it, so the order matters.
    const struct {
        const char* does;
        std::function<void()> action;
        std::vector<Vector2Int> path;
    } steps[] = {
        {"adds a point",
            [&] {
                touch({7, 4}, {7, 4});
            },
            {platform, {7, 4}}},
        {"adds another point",
            [&] {
                touch({7, 7}, {7, 7});
            },
            {platform, {7, 4}, {7, 7}}},
        {"moves the first one",
            [&] {
                // The drag begins on an existing point, so it moves that point instead of adding
                // one. The point stays chosen, which is why the erase button removes it next.
                touch({7, 4}, {8, 3});
            },
            {platform, {8, 3}, {7, 7}}},
        {"erases that point", [&] { game.Touch("_btnErase"); }, {platform, {7, 7}}},
        {"undoes the erasing", [&] { game.Touch("_btnUndo"); }, {platform, {8, 3}, {7, 7}}},
        {"clears the path", [&] { game.Touch("_btnClear"); }, {platform}},
        {"undoes the clearing", [&] { game.Touch("_btnUndo"); }, {platform, {8, 3}, {7, 7}}},
    };
    for (const auto& step : steps) {
        step.action();
        game.RunFrames(2);
        EXPECT_EQ(game.On(path), step.path) << step.does;
    }
    game.Touch("_btnDone");
    game.Touch("_btnPlay");
    // The first point is the cell {8, 3}, and its middle is (8.5, 3.5). The level and the platform
    // are missing until the test run has started.
    const auto isAtTheFirstPoint = [&] {
        const LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
        const GameObject* placed = level ? level->GetInteraction(platform) : nullptr;
        return placed && Distance(placed->Position(), Vector2(8.5f, 3.5f)) < 1;
    };
    // The platform only passes this point, so the test looks for it in each frame instead of once
    // at the end.
    EXPECT_TRUE(game.RunUntil(isAtTheFirstPoint, 5));
}

TEST_F(MapEditor, SetsTheTriggerAreaOfAFan) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    const Vector2Int fan{12, 4};
    game.On([&] {
        ConfirmInteractionPlacement(Editor().Map(), UserWindmillSave{}, fan);
        // The areas cover {2, 4} to {3, 5} and {6, 4} to {8, 6}. A trigger names its area by the
        // lower left cell.
        CreateInteractionPlacements(Editor().Map(), UserTriggerAreaSave{}, {2, 4}, {3, 5});
        CreateInteractionPlacements(Editor().Map(), UserTriggerAreaSave{}, {6, 4}, {8, 6});
        Editor().Select({fan});
    });
    game.RunFrames(2);
    const auto touch = [&](Vector2Int cell) { kim.Draw(SimulatedFinger(), cell, cell); };
    const auto trigger = [&] { return GetTriggerOf(Editor().Map(), fan); };
    game.Touch("_btnSetTrigger");
    game.RunFrames(2);
    // An empty trigger means that the fan has none. Touching any cell of an area chooses the whole
    // area, so {8, 6} gives {6, 4}.
    const struct {
        const char* does;
        std::function<void()> action;
        std::optional<Vector2Int> trigger;
    } steps[] = {
        {"misses all areas",
            [&] {
                // This cell lies outside of both areas, so the fan must stay without a trigger.
                touch({5, 8});
            },
            {}},
        {"chooses an area",
            [&] {
                touch({8, 6});
            },
            {{6, 4}}},
        {"chooses the other area",
            [&] {
                touch({3, 4});
            },
            {{2, 4}}},
        {"undoes that choice", [&] { game.Touch("_btnUndo"); }, {{6, 4}}},
        {"finishes, and then clears the trigger",
            [&] {
                // Clearing is a button in the settings of the fan, which come back when the choice
                // is finished.
                game.Touch("_btnDone");
                game.RunFrames(2);
                game.Touch("_btnClearTrigger");
            },
            {}},
        {"undoes the clearing", [&] { game.Touch("_btnUndo"); }, {{6, 4}}},
    };
    for (const auto& step : steps) {
        step.action();
        game.RunFrames(2);
        EXPECT_EQ(game.On(trigger), step.trigger) << step.does;
    }
    // A new fan gets the settings of the last one, but not its trigger area: that may be gone, or replaced by
    // another one.
    game.On([&] {
        // Looks at the settings that the next fan would start with, without placing one.
        const auto waits = [] {
            const InteractionSave next = Editor().SettingsFor(InteractionType::Windmill, "");
            return std::get<UserWindmillSave>(next).IsTriggerAction;
        };
        // The trigger is {6, 4} again after the last Undo, so selecting the fan takes over
        // settings that wait for a trigger.
        Editor().Select({fan});
        EXPECT_TRUE(waits());
        Editor().Select({{6, 4}});
        Editor().EraseSelected();
        // Puts a new area exactly where the erased one was. The next fan must not connect to it
        // just because the cell is the same.
        CreateInteractionPlacements(Editor().Map(), UserTriggerAreaSave{}, {6, 4}, {8, 6});
        EXPECT_FALSE(waits());
    });
}

TEST_F(MapEditor, LetsKeysReachTheSettings) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    const Vector2Int fan{12, 4};
    game.On([&] {
        ConfirmInteractionPlacement(Editor().Map(), UserWindmillSave{}, fan);
        CreateInteractionPlacements(Editor().Map(), UserTriggerAreaSave{}, {6, 4}, {8, 6});
        // Connects the area beforehand, so that there is a trigger for the keys to clear.
        ConnectAreaToFan(Editor().Map(), {6, 4}, fan);
        PlayerInput().DeviceInUse = InputDeviceKind::Keyboard;
    });
    game.Touch("_btnObjects");
    game.RunFrames(2);
    game.On([&] { Editor().Select({fan}); });
    // Tab goes from the map to the tabs of the bar, and the arrows go on from there to the
    // settings above.
    kim.Press({"<Keyboard>/tab", "<Keyboard>/upArrow", "<Keyboard>/upArrow", "<Keyboard>/enter"});
    EXPECT_FALSE(game.On([&] { return GetTriggerOf(Editor().Map(), fan); }))
        << "the key should go from the tab to the last setting, which clears the trigger";
    // With the trigger gone, the same key should now start the choice of a new one, for which the
    // editor opens a tool.
    kim.Press({"<Keyboard>/enter"});
    EXPECT_TRUE(game.On([] { return Editor().CurrentDetailTool() != nullptr; }))
        << "the focus should be on the button that sets the trigger";
    kim.Press({"<Keyboard>/tab", "<Keyboard>/enter"});
    EXPECT_FALSE(game.On([] { return Editor().CurrentDetailTool() != nullptr; }))
        << "the focus should go from the map to the Done button";

    // A spring has few settings, so the last one is far above the tab.
    game.On([] {
        ConfirmInteractionPlacement(Editor().Map(), UserJumpSpringSave{}, {12, 8});
        Editor().ChoosePiece({.Kind = PieceKind::Object, .InteractionType = InteractionType::JumpSpring});
        Editor().Select({{12, 8}});
    });
    game.RunFrames(2);
    const auto velocity = [] {
        return std::get<UserJumpSpringSave>(Editor().Map().Find<PlacedObject>({12, 8})->Save).Velocity;
    };
    const float before = game.On(velocity);
    // The same keys as for the fan. Enter should now press a button that lowers the velocity of
    // the spring.
    kim.Press({"<Keyboard>/tab", "<Keyboard>/upArrow", "<Keyboard>/upArrow", "<Keyboard>/enter"});
    EXPECT_LT(game.On(velocity), before);
}

TEST_F(MapEditor, PlacesRailsAlongADrag) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(CreateMap(kim.Game));
    kim.Game.On([] {
        Editor().ChoosePiece({.Kind = PieceKind::Object, .InteractionType = InteractionType::Rail});
        const int before = Editor().Map().State();
        Editor().TouchOn({2, 4});
        // The drag reports only the corners. The cells between them have to be filled in, with one
        // rail for every two cells: {2, 4} to {8, 4} gives x = 2, 4, 6 and 8.
        for (const Vector2Int cell : {Vector2Int{8, 4}, {8, 8}, {4, 8}}) Editor().OnDrag(cell);
        // The release at {2, 6} is expected to add no further rail, so {4, 8} is the last one.
        Editor().TouchOff({2, 6});
        CellSet rails;
        for (const auto& [cell, object] : Editor().Map().All<PlacedObject>())
            if (object.Type() == InteractionType::Rail) rails.insert(cell);
        EXPECT_EQ(rails, (CellSet{{2, 4}, {4, 4}, {6, 4}, {8, 4}, {8, 6}, {8, 8}, {6, 8}, {4, 8}}));
        // Makes sure that the drag changed the state at all, or the comparison after the Undo
        // would prove nothing.
        EXPECT_NE(Editor().Map().State(), before);
        Editor().Undo();
        EXPECT_EQ(Editor().Map().State(), before) << "one Undo should remove all rails";
    });
}

TEST_F(MapEditor, NumbersCheckpointsThatCantBePlaced) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(CreateMap(kim.Game));
    kim.Game.On([] {
        EditedMap& map = Editor().Map();
        constexpr Vector2Int first{5, 0}, second{10, 0}, freeCell{15, 0}, goal{20, 0};
        for (const Vector2Int cell : {first, second})
            ConfirmInteractionPlacement(map, UserCheckPointSave{}, cell);
        // Works with a tool of its own, so that the preview can be read directly without any
        // frames.
        ObjectTool tool(Editor(), InteractionType::CheckPoint, "");
        // Draws the preview as the editor would and reads the number from the text in it. The
        // marks are destroyed at once so that they don't stay in the scene.
        const auto expectPreview = [&tool](EditResult result, const char* number) {
            const EditPreview preview = tool.Preview();
            EXPECT_EQ(preview.Result, result);
            GameObject& marks = GameObject::Create("Marks");
            ShowAnnotations(preview.Added, marks.Add<EditorMarks>());
            const WorldText* label = marks.GetInChildren<WorldText>();
            EXPECT_EQ(label ? label->Text : "no number", number);
            marks.DestroyNow();
        };
        // Drags the second checkpoint onto the goal, where it can't go. The preview should refuse
        // the place but still show the number 2.
        tool.TouchOn(second);
        tool.OnDrag(goal);
        expectPreview(EditResult::Taken, "2");

        // The installed values are constant and shared, so this changes a copy and installs that.
        GameConfigValues config = *DataManager::GameConfig;
        // The limit equals the number of existing objects, so not a single one can be added. The
        // preview at x = 15 comes after the checkpoints at 5 and 10 and should still show a 3.
        config.LevelEditorInteractionLimit = GetInteractionCount(map);
        DataManager::GameConfig.Install(std::make_shared<const GameConfigValues>(config));
        tool.Hover(freeCell);
        expectPreview(EditResult::TooManyInteractions, "3");
    });
}

TEST_F(MapEditor, ShowsVideosOfItsObjects) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    EXPECT_FALSE(game.Sees("_btnInfo")) << "ground should have no help";
    game.Touch("_btnObjects");
    game.RunFrames(2);
    game.Touch("_btnInfo");
    ASSERT_TRUE(game.WaitsFor("_video", 2));
    // The first Escape should close only the video. The chosen piece is what a further Escape
    // would put away.
    game.Press("<Keyboard>/escape");
    EXPECT_FALSE(game.Sees("_video"));
    EXPECT_TRUE(game.On([] { return Editor().ChosenPiece().has_value(); }))
        << "the piece should stay selected";
    // Asks whether the animation that points to the help button is playing.
    const auto isHelpHighlighted = [] { return LoadedScenes().Get<PaletteUI>()->Self().Plays("Help"); };
    game.Touch("_btnObjects");
    EXPECT_TRUE(game.On(isHelpHighlighted));
    game.Press("<Keyboard>/escape", 2);
    EXPECT_FALSE(game.On(isHelpHighlighted)) << "help shouldn't be highlighted without a selected piece";
}

TEST_F(MapEditor, KeepsChangingASettingWhileItsButtonIsHeld) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    game.Touch("_btnObjects");
    kim.Draw(SimulatedFinger::Mouse(), {8, 6}, {8, 6});
    ASSERT_TRUE(game.Sees("_btnMore"));
    // Reads the number from the screen, so the check covers what the player sees.
    const int before = std::stoi(game.Reads("_value"));
    // A single press would add 4. An increase of at least 12 needs three steps during the 90
    // frames.
    game.Hold("_btnMore", 90);
    EXPECT_GE(std::stoi(game.Reads("_value")), before + 12) << "a held button should repeat its step of 4";
}

TEST_F(MapEditor, KeepsTheTextOfASignWhileItIsEdited) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    TestClient& game = kim.Game;
    ASSERT_NO_FATAL_FAILURE(CreateMap(game));
    game.On([] {
        Editor().ChoosePiece({.Kind = PieceKind::Object, .InteractionType = InteractionType::TextBoxBlock});
    });
    kim.Draw(SimulatedFinger::Mouse(), {5, 1}, {5, 1});
    // Reads the text from the map and not from the text field, so it shows what has really been
    // taken over.
    const auto sign = [] {
        return std::get<UserTextBoxBlockSave>(Editor().Map().Find<PlacedObject>({5, 1})->Save).Text;
    };
    game.Touch("_text");
    game.Type("Jump");
    // Ctrl stays down around the S, which saves the map while the text field still has the focus.
    // The text typed so far must be part of that save.
    game.On([&] { game.Hands().Press("<Keyboard>/leftCtrl"); });
    game.Press("<Keyboard>/s", 2);
    game.On([&] { game.Hands().Release("<Keyboard>/leftCtrl"); });
    EXPECT_TRUE(game.RunUntil([] { return !Editor().IsRequireSave(); }, 10));
    EXPECT_EQ(game.On(sign), "Jump");

    game.On([] { Editor().Select({{5, 1}}); });
    game.RunFrames(2);
    game.Touch("_text");
    game.Type("!");
    // Escape ends the editing but must not throw the new text away.
    game.Press("<Keyboard>/escape", 2);
    EXPECT_EQ(game.On(sign), "Jump!");

    game.On([] { Editor().Select({{5, 1}}); });
    kim.Press({"<Keyboard>/tab"});
    game.Touch("_text");
    game.Type("Hop");
    // Two Enters in a row would press some button if the first one took the focus out of the
    // field. The text typed after them has to arrive in the field as well.
    kim.Press({"<Keyboard>/enter", "<Keyboard>/enter"});
    game.Type("Hop!\n");
    EXPECT_EQ(game.On(sign), "Hop!") << "Enter should keep the focus in the text field";
}

TEST_F(MapEditor, RestoresUnsavedChangesAfterARestart) {
    // All three games use this folder, so each of them finds what the one before left on the
    // device.
    const std::string device = FreshFolder();
    {
        EditorPlayer kim(backend, sharedMaps, "Kim", device);
        ASSERT_NO_FATAL_FAILURE(Build(kim, &SimulatedFinger::Mouse));
    }
    {
        // The first restart should open the draft of a map that was never saved, and then saves
        // it.
        TestClient kim(backend.Address(), backend.Certificate(), device, SceneType::LOBBY);
        ASSERT_NO_FATAL_FAILURE(ExpectUnsavedMap(kim));
        ASSERT_TRUE(kim.RunUntil([] { return !IsOverWidget({960, 600}); }, 10)) << "the map didn't load";
        kim.Touch("_btnSave");
        ASSERT_TRUE(kim.RunUntil([] { return !Editor().IsRequireSave(); }, 10));
    }
    // The second restart checks that this save left no draft behind.
    TestClient kim(backend.Address(), backend.Certificate(), device, SceneType::LOBBY);
    ASSERT_TRUE(kim.GoesToTheLobby());
    kim.On([] {
        EXPECT_FALSE(EditorFiles::HasDraft("Bouncy Hill"))
            << "the draft should be deleted, because it would hide the saved map";
    });
}

// A new map with the name of an unsaved one must not overwrite it.
TEST_F(MapEditor, OpensTheDraftForANewMapWithItsName) {
    const std::string device = FreshFolder();
    {
        EditorPlayer kim(backend, sharedMaps, "Kim", device);
        ASSERT_NO_FATAL_FAILURE(Build(kim, &SimulatedFinger::Mouse));
    }
    TestClient kim(backend.Address(), backend.Certificate(), device, SceneType::LOBBY);
    ASSERT_TRUE(kim.GoesToTheLobby());
    // Asks for a new map, but with the name that the unsaved one already has.
    ASSERT_NO_FATAL_FAILURE(CreateMap(kim));
    // A new map has no ground at this height, so the block proves that the draft was opened.
    kim.On([] { EXPECT_TRUE(Editor().Map().Find<Terrain>({11, 2})); });
}

TEST_F(MapEditor, StoresTheDraftOnceTheDiskIsWritableAgain) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(CreateMap(kim.Game));
    // Asked for while the map is open, since the test needs the path after the folder is gone.
    const std::string draft = kim.Game.On(&EditorFiles::DraftFile);
    const std::filesystem::path folder = std::filesystem::path(draft).parent_path();
    std::filesystem::remove_all(folder);
    // A file now has the name of the folder, so the folder can't be created and no draft can be
    // written.
    ReplaceFile(folder.string(), "in its way");
    kim.Game.Touch("_btnBlocks");
    kim.Draw(SimulatedFinger::Mouse(), {9, 5}, {9, 5});
    // Gives the editor time to try to store the change while that is impossible.
    kim.Game.RunFrames(60);
    std::filesystem::remove(folder);
    // Nothing is edited after the folder can exist again. The draft only appears if the editor
    // keeps trying and creates the folder anew.
    EXPECT_TRUE(kim.Game.RunUntil([&] { return FileExists(draft); }, 5));
}

TEST_F(MapEditor, KeepsTheDraftWhenTheSessionEndsInATestRun) {
    EditorPlayer kim(backend, sharedMaps, "Kim");
    ASSERT_NO_FATAL_FAILURE(Build(kim, &SimulatedFinger::Mouse));
    const std::string draft = kim.Game.On(&EditorFiles::DraftFile);
    kim.Game.Touch("_btnPlay");
    EXPECT_TRUE(FileExists(draft)) << "the draft should be stored before the test run";
    ASSERT_TRUE(kim.Game.RunUntil([] { return bool(*OVHeroController::Local); }, 5));
    // Ends the session from outside, as a lost connection would, so the player never returns from
    // the run to the editor.
    kim.Game.On([] { NetworkRunner::Current()->Shutdown(); });
    // The game goes back to the lobby, and the map has to be in the list with its unsaved changes.
    ExpectUnsavedMap(kim.Game);
}

}  // namespace
}  // namespace Orvanta
