/*
 * Runs a game client against a backend and a folder that serves as the map store, and follows a
 * player's own maps through naming, listing, editing, copying, publishing, racing and deleting.
 * The fixture logs Kim in, saves one map and opens the list; the tests then touch buttons like a
 * player. State inside the game is reached through functions passed to the client's `On` or
 * `RunUntil`.
 */
#include <filesystem>
#include <set>

#include "BackendServer.h"
#include "calls/Map.h"
#include "core/Files.h"
#include "data/constants/GameConfigData.h"
#include "editor/UserLevelEditorController.h"
#include "level/format/MapFormat.h"
#include "level/storage/FolderMapStore.h"
#include "level/storage/MapUtils.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapDetailPopupUI.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/custom/CustomLevelUI.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "online/EditorFiles.h"
#include "online/GroupSessionManager.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// Kim has saved the map Tower. No part of the game is closed.
class MyMaps : public testing::Test {
protected:
    // Logs Kim in, then plugs in the map store and saves Tower. `FileOf` uses Kim's user ID, so
    // the files are written only after the login, and the list opens only after the save is done,
    // so that it can show Tower.
    MyMaps() {
        kim.WaitsFor("_playerName");
        kim.Type("Kim\n");
        kim.RunFrames(60);
        kim.GoesToTheLobby();
        const auto saved = kim.On([this] {
            MapStore.Plug(store);
            GameConfigValues config = *DataManager::GameConfig;
            config.OutgameClosedContents.clear();
            DataManager::GameConfig.Install(std::make_shared<const GameConfigValues>(config));
            // Tower gets the level and picture of an official map. One test relies on its terrain,
            // as it expects more than 200 blocks in a draft copied from Tower.
            for (const char* extension : {".lm", ".png"})
                ReplaceFile(FileOf("Tower") + extension,
                    ReadFile(MapUtils::MapLocalPath(OfficialCreatorId, "Belt Line") + extension));
            Frontend::SaveMapRequest request;
            request.set_mapname("Tower");
            request.set_mapmode("TimeAttack");
            return FrontendServiceClient::Instance().Call(Calls::Map::SaveMap, request);
        });
        kim.RunUntil([&saved] { return saved.Done(); });
        kim.On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
    }

    // Returns the path of a map's files without an extension. It reads the user of the running
    // game, so call it inside `On`.
    static std::string FileOf(const char* map) {
        return MapUtils::MapLocalPath(UserDataManager::Instance().UserData.UserId, map);
    }
    // Refers to the data of the open window, so use it inside `On` and don't keep it across
    // frames.
    static const MapList& Maps() {
        const GameObject& world = UIManager::Instance().GetUI<LyrithWorldUI>()->Object();
        return world.FindBelow("_myMapsTab")->GetInChildren<MapSlotListUI>()->Data();
    }
    // The set sorts the names and drops duplicates: a list that shows Zoo before Attic still gives
    // "Attic, Zoo". Tests of the order have to read the maps themselves.
    std::string Listed() {
        return kim.On([] {
            std::set<std::string> names;
            for (const MapSlotData& map : Maps()) names.insert(map.Entry.mapname());
            return Join(names, ", ");
        });
    }
    // Waits until the list holds just these maps. Give the names in alphabetical order; an empty
    // string means an empty list.
    bool Lists(std::string_view maps) {
        return kim.RunUntil([&] { return Listed() == maps; }, 10);
    }
    void EnterMapName(const char* map) {
        kim.WaitsFor("_inputNewLevelName");
        kim.Type(map);
        kim.Touch("_btnConfirm");
    }
    // Closes the open notice and returns its message. The close button is disabled at first.
    std::string CloseNotice() {
        if (!kim.WaitsFor("_closeBtn")) return "none";
        const std::string message = kim.Reads("_messageTxt");
        kim.RunFrames(90);
        kim.Touch("_closeBtn");
        kim.RunFrames(30);
        return message;
    }

    // Returns whether a map's description opens when Kim returns to the lobby. If midnight (UTC) has passed
    // since Kim was there, the new day's attendance reward covers the description until it is closed.
    bool ReturnsToADescription() {
        // Either button ends the wait, since the reward may come first. With the first one alone,
        // the wait could time out after midnight.
        const auto hasOpened = [this] { return kim.Sees("_btnSubmit") || kim.Sees("_btnGetReward"); };
        if (!kim.WaitsFor(SceneType::LOBBY) || !kim.RunUntil(hasOpened, 20)) return false;
        if (kim.Sees("_btnGetReward")) kim.Press("<Keyboard>/escape");
        return kim.WaitsFor("_btnSubmit");
    }

    // The order matters: the store needs its folder, and the client needs the backend's address
    // and certificate. Destruction runs in reverse, so the game ends before the store and the
    // backend it uses.
    BackendServer backend{{.Folder = FreshFolder()}};
    std::string shared = FreshFolder();
    FolderMapStore store{shared};
    TestClient kim{backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY};
};

// The filter for published maps empties the list, because Tower is only a draft. After a change of
// tabs, the button for a new map must have the focus, so that the gamepad alone can press it.
TEST_F(MyMaps, FocusTheButtonForANewMapIfTheListIsEmpty) {
    ASSERT_TRUE(Lists("Tower"));
    kim.Touch("published");
    ASSERT_TRUE(Lists(""));
    kim.On([] { LyrithWorldUI::Open(LyrithWorldMenu::Maps); });
    kim.RunFrames(30);
    kim.On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
    kim.RunFrames(3);
    ASSERT_TRUE(kim.WaitsFor("_emptyListText")) << "the list should be empty once the response has arrived";
    kim.Press("<Gamepad>/buttonSouth", 2);
    EXPECT_TRUE(kim.WaitsFor("_inputNewLevelName"));
}

// A copy under a used name is refused, a copy under a free name is uploaded and published, and the
// original is deleted as a draft. The steps build on each other: after copying, the details of
// Tower 2 are open.
TEST_F(MyMaps, AreCopiedSubmittedAndDeleted) {
    ASSERT_TRUE(Lists("Tower"));
    kim.Touch("_btnSlot");
    ASSERT_TRUE(kim.WaitsFor("_btnCopy"));
    kim.Touch("_btnCopy");
    EnterMapName("Tower");
    EXPECT_EQ(CloseNotice(), "Map name already exists");
    kim.Press("<Keyboard>/escape");  // leaves the text field; the next press closes the popup
    kim.Press("<Keyboard>/escape");
    kim.Touch("_btnCopy");
    // The dots and the outer space are dropped from the name, so the map becomes "Tower 2".
    EnterMapName("..Tower 2 ");
    EXPECT_EQ(CloseNotice(), "Copied! Find it in My maps.");
    EXPECT_TRUE(Lists("Tower, Tower 2"));
    EXPECT_EQ(kim.Reads("_txtMapName"), "Tower 2");
    kim.On([this] {
        const std::string creator = UserDataManager::Instance().UserData.UserId;
        // The level data holds a name and a creator of its own. Both must be those of the copy, or
        // the file would contradict its list entry.
        const auto copy = FromMapFile<UserLevelData>(ReadFile(FileOf("Tower 2") + ".lm"));
        EXPECT_EQ(copy->Name, "Tower 2");
        EXPECT_EQ(copy->CreatorId, creator);
        for (const char* extension : {".lm", ".lmmeta", ".png"})
            EXPECT_TRUE(FileExists(Format("{0}/uploads/{1}/Tower 2{2}", shared, creator, extension)));
    });

    kim.Touch("_btnSubmit");
    ASSERT_TRUE(kim.WaitsFor("_btnCancel"));
    EXPECT_EQ(
        kim.Reads("_messageTxt"), "Submit this map? Once it's published, you can't change or delete it.");
    kim.Touch("_btnCancel");
    kim.RunFrames(30);
    EXPECT_EQ(kim.Reads("_txtPublishStatus"), "Draft") << "cancelling shouldn't submit the map";
    kim.Touch("_btnSubmit");
    ASSERT_TRUE(kim.WaitsFor("_btnCancel"));
    kim.RunFrames(30);
    kim.Touch("_btnConfirm");
    EXPECT_EQ(CloseNotice(), "Your map is out. Others can run it now!");
    EXPECT_EQ(kim.Reads("_txtPublishStatus"), "Published");
    kim.Touch("_btnDelete");
    EXPECT_FALSE(kim.Sees("_messageTxt")) << "a published map shouldn't be deleted";
    kim.Press("<Keyboard>/escape");

    kim.On([] {
        const GameObject& world = UIManager::Instance().GetUI<LyrithWorldUI>()->Object();
        // This toggle leaves out published maps, so Tower 2 disappears from the list although it
        // still exists.
        Toggle(*world.FindBelow("_myMapsTab")->FindBelow("created")).SetOn(true);
    });
    ASSERT_TRUE(Lists("Tower")) << "only unpublished maps should be listed";
    kim.Touch("_btnSlot");
    ASSERT_TRUE(kim.WaitsFor("_btnDelete"));
    kim.Touch("_btnDelete");
    kim.RunFrames(30);
    kim.Touch("_btnConfirm");
    EXPECT_EQ(CloseNotice(), "The map is deleted.");
    EXPECT_TRUE(Lists(""));
    kim.On([] {
        EXPECT_FALSE(FileExists(FileOf("Tower") + ".lm"))
            << "the file should be gone, or the next map with this name would start with it";
    });
}

// The maps have only drafts, as when the window was closed before the first save.
TEST_F(MyMaps, ListUnsavedDrafts) {
    ASSERT_TRUE(Lists("Tower"));
    kim.On([] {
        // Only a `.draft` file is written, without a level file or a call to the backend. Its
        // content is Tower's level, so that the editor has terrain to open later.
        for (const char* map : {"Attic", "Zoo"})
            ReplaceFile(FileOf(map) + ".draft", ReadFile(FileOf("Tower") + ".lm"));
        // The two drafts are written almost at the same time. Making Attic's an hour older fixes
        // their order: Zoo is the newer one.
        const std::string olderDraft = FileOf("Attic") + ".draft";
        std::filesystem::last_write_time(
            olderDraft, std::filesystem::last_write_time(olderDraft) - std::chrono::hours(1));
        LyrithWorldUI::Open(LyrithWorldMenu::Maps);
        LyrithWorldUI::Open(LyrithWorldMenu::MyMaps);
    });
    ASSERT_TRUE(Lists("Attic, Tower, Zoo"));
    // By default the drafts come first, the newer before the older: Attic precedes Tower although
    // its draft is an hour old and Tower was saved just now. Sorted by likes, the saved map leads
    // and the drafts keep their order.
    const struct {
        const char *SortBy, *Names;
    } orders[] = {{"", "Zoo, Attic, Tower"}, {"name", "Attic, Tower, Zoo"}, {"likes", "Tower, Zoo, Attic"}};
    for (const auto& order : orders) {
        const bool isDescending = std::string_view(order.SortBy) != "name";
        const auto request = kim.On([&] {
            return MapListProvider::GetMyMapList({}, {order.SortBy, isDescending});
        });
        ASSERT_TRUE(kim.RunUntil([&] { return request.Done(); }, 10));
        std::vector<std::string> names;
        for (const MapSlotData& map : request.Result()) names.push_back(map.Entry.mapname());
        EXPECT_EQ(Join(names, ", "), order.Names) << "sorted by '" << order.SortBy << "'";
    }
    kim.On([] { MapDetailPopupUI::Open(Maps().front()); });
    ASSERT_TRUE(kim.WaitsFor("_btnDelete"));
    EXPECT_EQ(kim.Reads("_txtMapName"), "Zoo");
    EXPECT_EQ(kim.Reads("_txtPublishStatus"), "Not saved yet");
    EXPECT_FALSE(kim.Sees("_btnSingleWithBot"))
        << "a race needs a saved map, which other players can download";
    kim.Touch("_btnDelete");
    kim.RunFrames(30);
    kim.Touch("_btnConfirm");
    EXPECT_EQ(CloseNotice(), "The map is deleted.");
    EXPECT_TRUE(Lists("Attic, Tower"));

    kim.On([] { MapDetailPopupUI::Open(Maps().front()); });
    ASSERT_TRUE(kim.WaitsFor("_btnEdit"));
    kim.Touch("_btnEdit");
    ASSERT_TRUE(kim.WaitsFor("_btnEraser"));
    kim.On([] {
        EXPECT_EQ(EditorFiles::MapName(), "Attic");
        // A map with only a draft counts as unsaved from the start, before anything is changed.
        EXPECT_TRUE(Editor().IsRequireSave());
        EXPECT_GT(Editor().Map().All<Terrain>().size(), 200u)
            << "the editor should open the draft, not a new map";
    });
}

TEST_F(MyMaps, OpenAgainAfterATimeAttack) {
    ASSERT_TRUE(Lists("Tower"));
    kim.On([this] {
        const std::string& creator = UserDataManager::Instance().UserData.UserId;
        // The constructor saved only Tower's name and mode through the backend. The race needs the
        // level in the shared store, so it's put there by hand.
        ReplaceFile(Format("{0}/uploads/{1}/Tower.lm", shared, creator), ReadFile(FileOf("Tower") + ".lm"));
    });
    kim.Touch("_btnSlot");
    ASSERT_TRUE(kim.WaitsFor("_btnSubmit"));
    kim.Touch("_btnPlay");
    ASSERT_TRUE(kim.RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; }, 60));
    kim.On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
    ASSERT_TRUE(ReturnsToADescription());
    EXPECT_EQ(kim.Reads("_txtMapName"), "Tower");
}

// In this list, no popup of the map is open when the map is deleted.
TEST_F(MyMaps, CanBeDeletedInTheListOfAllMaps) {
    kim.On([] { UIManager::Instance().OpenUI<CustomLevelUI>(); });
    ASSERT_TRUE(kim.WaitsFor("_toggles MyLevels"));
    kim.Touch("_toggles MyLevels");
    ASSERT_TRUE(kim.WaitsFor("_btnDelete"));
    kim.Touch("_btnDelete");
    kim.RunFrames(30);
    kim.Touch("_btnConfirm");
    EXPECT_EQ(CloseNotice(), "The map is deleted.");
    EXPECT_TRUE(kim.WaitsFor("_emptyListText"));
    EXPECT_FALSE(kim.Sees("_btnDelete"));
}

// A party hosted from a map's details must have that map chosen already, also for a member who
// joins later. That member is only a stream opened in Kim's own game, which is enough to receive
// the notification.
TEST_F(MyMaps, CanBeOfferedToAParty) {
    ASSERT_TRUE(Lists("Tower"));
    kim.Touch("_btnSlot");
    ASSERT_TRUE(kim.WaitsFor("_btnHost"));
    kim.Touch("_btnHost");
    ASSERT_TRUE(kim.RunUntil(&GroupSessionManager::IsEnteredGroup, 10));
    std::string offered;
    const auto onMessage = [&offered](const Frontend::GroupStreamObject& message) {
        if (message.type() == Frontend::GROUP_NOTIFICATION_MAP_CHANGE) offered = message.mapid();
    };
    std::optional<GroupStream> other;  // another member, who joins after the map was chosen
    kim.RunFrames(60);
    kim.On([&] {
        other.emplace(Frontend::GroupStreamObject(), GroupStream::Callbacks{.OnMessage = onMessage});
    });
    // An EXPECT lets the test go on to the reset below, so the stream is closed inside the game
    // even if no map was offered.
    EXPECT_TRUE(kim.RunUntil([&offered] { return offered.ends_with("-Tower"); }, 10)) << offered;
    kim.On([&] { other.reset(); });

    kim.On([] { LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle); });
    EXPECT_TRUE(kim.WaitsFor("_mapProviderUI")) << "in a party, the maps should open instead of the puzzle";
    EXPECT_FALSE(kim.Sees("_toggleMaps DailyPuzzle"));
    EXPECT_FALSE(kim.Sees("_btnPlayRandomMap"));
}

// If a damaged map opened as an empty one, the next save would overwrite it.
TEST_F(MyMaps, AreNotOverwrittenIfTheyAreDamaged) {
    kim.On([] { ReplaceFile(FileOf("Tower") + ".lm", "rubbish"); });
    ASSERT_TRUE(Lists("Tower"));
    kim.Touch("_btnSlot");
    ASSERT_TRUE(kim.WaitsFor("_btnEdit"));
    kim.Touch("_btnEdit");
    EXPECT_EQ(CloseNotice(), "This map's file is damaged, so it can't be edited.");
    EXPECT_TRUE(kim.Sees("_btnEdit")) << "the details should stay open";
    kim.On([] { EXPECT_EQ(ReadFile(FileOf("Tower") + ".lm"), "rubbish"); });
}

// Follows a new map from its name to the lobby: erase blocks, try the map, save it, copy it and
// leave. After the copy the editor works on Another, so that is the map whose details open at the
// end.
TEST_F(MyMaps, AreBuiltTriedAndSaved) {
    ASSERT_TRUE(Lists("Tower"));
    kim.Touch("_btnCreateMap");
    const auto isNamed = [this] { return kim.Reads("_inputNewLevelName") == "Map 1"; };
    EXPECT_TRUE(kim.RunUntil(isNamed, 10)) << "a name should be suggested";
    EnterMapName("New one");
    ASSERT_TRUE(kim.WaitsFor("_btnEraser"));
    kim.Touch("_btnEraser");
    kim.RunFrames(10);
    const auto blocks = [] { return (*UserLevelEditorController::Instance)->Map().All<Terrain>().size(); };
    // Counted before the drag, since erasing is checked by the count alone: a new map already has
    // blocks to remove.
    const size_t before = kim.On(blocks);
    kim.Drag({900, 420}, {1000, 300});
    EXPECT_LT(kim.On(blocks), before);
    kim.Touch("_btnPlay");
    ASSERT_TRUE(kim.WaitsFor("_btnClose"));
    EXPECT_TRUE(kim.RunUntil([] { return bool(*OVHeroController::Local); }, 5));
    kim.RunFrames(20);  // this button appears where the last one was, and ignores a double click
    kim.Touch("_btnClose");
    ASSERT_TRUE(kim.WaitsFor("_btnSave"));
    kim.Touch("_btnSave");
    const auto isSaved = [] { return !(*UserLevelEditorController::Instance)->IsRequireSave(); };
    ASSERT_TRUE(kim.RunUntil(isSaved, 10));
    kim.Touch("_btnMap");
    ASSERT_TRUE(kim.WaitsFor("_btnCopy"));
    kim.Touch("_btnCopy");
    EXPECT_TRUE(kim.RunUntil([this] { return kim.Reads("_inputNewLevelName") == "New one 2"; }, 10));
    EnterMapName("Another");
    // Both parts are needed: the name shows that the editor has moved to the copy, the other that
    // the copy is saved.
    const auto isCopied = [] { return EditorFiles::MapName() == "Another" && !Editor().IsRequireSave(); };
    ASSERT_TRUE(kim.RunUntil(isCopied, 10));
    kim.RunFrames(10);
    kim.Touch("_btnQuit");
    ASSERT_TRUE(kim.WaitsFor("_btnReturnToLobby"));
    kim.Touch("_btnReturnToLobby");
    ASSERT_TRUE(ReturnsToADescription()) << "the details should open for submitting the map";
    EXPECT_EQ(kim.Reads("_txtMapName"), "Another");
    ASSERT_TRUE(kim.GoesToTheLobby());
    kim.On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
    EXPECT_TRUE(Lists("Another, New one, Tower"));
}

}  // namespace
}  // namespace Orvanta
