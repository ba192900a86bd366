/*
 * Runs two game clients against one real backend and checks that no version of a map gets lost
 * when both change it. The fixture signs Kim in at the desk, copies that folder for the laptop,
 * and saves a first map, Castle, which stays open at the desk. The tests then edit and save
 * through the user interface, and compare the files in the backend's store with the number of
 * blocks that each side built. Each client has its own map store, so a test can break one
 * connection and leave the other working. Clients share the backend, and two of them can share a
 * folder.
 */
#include <filesystem>
#include <functional>

#include "BackendServer.h"
#include "account/BackendMapStore.h"
#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Map.h"
#include "calls/UserData.h"
#include "core/Files.h"
#include "core/FilesByName.h"
#include "core/Text.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/EditedMapFile.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/mine/EnterEditor.h"
#include "lobby/world/mine/MyMapActions.h"
#include "lobby/world/mine/UnsavedMaps.h"
#include "online/EditorFiles.h"
#include "online/OnlineSessionManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

// Kim edits the same maps on two devices: at a desk and on a laptop.

namespace Orvanta {
namespace {

// The backend's map store, over a connection that can fail.
struct FaultyMapStore final : BackendMapStore {
    // Down fails reads and writes. The last two let Checksum and Download through: RejectsUploads
    // fails a write before it arrives, LosesResponses after it has arrived. The order matters to a
    // test that computes block heights from these values.
    enum class Connection { Working, Down, RejectsUploads, LosesResponses };

    // Down throws here, before there is a task, so the exception comes from the call itself and
    // not from awaiting its result. Download does the same.
    Task<std::string> Checksum(std::string address, CancelToken cancel) override {
        if (State == Connection::Down) Fail();
        return BackendMapStore::Checksum(address, cancel);
    }
    Task<std::string> Download(std::string address, size_t maxBytes, CancelToken cancel) override {
        if (State == Connection::Down) Fail();
        return BackendMapStore::Download(address, maxBytes, cancel);
    }
    Task<> Upload(std::string content, std::string address, CancelToken cancel) override {
        // The lambda copies the arguments, because the upload can start and finish after this
        // method has returned.
        return Send([=, this] { return BackendMapStore::Upload(content, address, cancel); });
    }
    Task<> Replace(std::string content, std::string address, std::vector<std::string> replaceableVersions,
        CancelToken cancel) override {
        return Send(
            [=, this] { return BackendMapStore::Replace(content, address, replaceableVersions, cancel); });
    }
    // Both kinds of write pass through here, so they fail alike. The callable is taken by value: a
    // coroutine keeps its own copy of such a parameter, while a reference to the caller's
    // temporary would dangle once the coroutine is suspended.
    Task<> Send(std::function<Task<>()> upload) {
        // The content is stored first, and then the check below fails the call. The caller sees
        // the same error as for a rejected upload, although the store has changed.
        if (State == Connection::LosesResponses) {
            const Task<> arrives = upload();
            co_await arrives;
        }
        if (State != Connection::Working) Fail();
        const Task<> sent = upload();
        co_await sent;
    }
    static void Fail() { throw std::runtime_error("the connection is broken"); }

    // Tests change this while the store is plugged in, and the change applies from the next call
    // on.
    Connection State = Connection::Working;
};

// A test starts with Castle saved at the desk and still open in the editor there, and with the
// laptop in the lobby, signed in to the same account. The checks in the helpers end only the
// helper when they fail, not the test that called it.
class MapOnTwoDevices : public testing::Test {
protected:
    struct Device final : TestClient {
        Device(const BackendServer& backend, const std::string& folder)
            : TestClient(backend.Address(), backend.Certificate(), folder, SceneType::LOBBY) {
            On([this] {
                // The game measures the age of its access token by this clock.
                Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
                MapStore.Plug(Maps);
            });
        }
        ~Device() override {
            // Maps is destroyed right after this body, before the TestClient base, so the client
            // has to let go of it here.
            On([] { MapStore.Unplug(); });
        }

        // Opens Castle from the list of maps, whereas Begin() starts a new map under the given
        // name.
        void Edit() {
            On([] { MyMapActions::Edit({NewMap("Castle")}); });
            WaitForEditor();
        }
        void Begin(const std::string& map) {
            On([map] { EnterEditor(NewMap(map), true); });
            WaitForEditor();
        }
        void WaitForEditor() {
            ASSERT_TRUE(WaitsFor("_btnBlocks"));
            // The buttons can be there while something still covers the level, so this also waits
            // until no widget lies over a point of the playing field.
            ASSERT_TRUE(RunUntil([] { return !IsOverWidget({960, 600}); }, 10)) << "the map didn't load";
        }
        // Places this number of blocks in a row at this height.
        void Build(int blocks, int height) {
            // Columns 4 to 3 + blocks are filled: Build(3, 9) takes columns 4, 5 and 6 at height
            // 9. Use a height that is still free on that map, because the expected counts rely on
            // rows that share no cells.
            On([=] {
                ConfirmBlockPlacement(Editor().Map(), TileType::Block, {4, height}, {3 + blocks, height});
                Editor().NotifyChanged();
            });
            RunFrames(2);
        }
        // Waits for the editor to have nothing left to save, which also holds when the changes
        // went to a copy under another name. For a save that should fail, use FailToSave().
        void Save() {
            Touch("_btnSave");
            ASSERT_TRUE(RunUntil([] { return !Editor().IsRequireSave(); }, 10));
            CloseMessages();
        }
        void FailToSave() {
            Touch("_btnSave");
            ASSERT_TRUE(WaitsFor("_closeBtn"));
            CloseMessages();
        }
        void CloseMessages() {
            RunFrames(90);
            // The queue is emptied before the visible message is closed, so that no waiting
            // message takes its place. A save may also show no message at all, hence the check for
            // the button.
            On(&AnnouncementUI::ClearQueue);
            if (Sees("_closeBtn")) Touch("_closeBtn");
            RunFrames(30);
        }
        // Returns without waiting for a result, because callers expect different ones: success, a
        // broken connection or a name that is taken.
        void SaveAs(const std::string& name) {
            Touch("_btnMap");
            ASSERT_TRUE(WaitsFor("_btnCopy"));
            Touch("_btnCopy");
            ASSERT_TRUE(WaitsFor("_inputNewLevelName"));
            Type(name);
            Touch("_btnConfirm");
        }
        void Leave() {
            Touch("_btnQuit");
            ASSERT_TRUE(WaitsFor("_btnReturnToLobby"));
            Touch("_btnReturnToLobby");
            ASSERT_TRUE(GoesToTheLobby());
        }

        // One store for each device, so that breaking the laptop's connection leaves the desk's
        // intact.
        FaultyMapStore Maps;
    };

    MapOnTwoDevices() {
        desk = Start(atDesk);
        EXPECT_TRUE(desk->WaitsFor("_playerName"));
        desk->Type("Kim\n");
        EXPECT_TRUE(desk->GoesToTheLobby());
        desk->On([] {
            // The preferences must be on disk before the folder is copied, since the laptop gets
            // its sign-in from that copy.
            Preferences().Save();
            kimsId = UserDataManager::Instance().UserData.UserId;
        });
        std::filesystem::copy(atDesk, onLaptop, std::filesystem::copy_options::recursive);
        // The laptop takes over everything but these two files, so that it is in Kim's account and
        // still counts as a device of its own.
        for (const char* file : {"/device", "/device.copy"}) DeleteFile(onLaptop + file);

        // Castle is made after the copy, so the laptop has no file of it and must fetch it from
        // the backend the first time.
        desk->On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
        EXPECT_TRUE(desk->WaitsFor("_btnCreateMap"));
        desk->Touch("_btnCreateMap");
        EXPECT_TRUE(desk->WaitsFor("_inputNewLevelName"));
        desk->Type("Castle");
        desk->Touch("_btnConfirm");
        desk->WaitForEditor();
        desk->Build(1, 3);
        desk->Save();
        // Must be counted before a test changes Castle. at() throws if the first save didn't reach
        // the store.
        initialBlocks = CountSavedBlocks().at("Castle");
        laptop = Start(onLaptop);
        EXPECT_TRUE(laptop->GoesToTheLobby());
    }
    std::unique_ptr<Device> Start(const std::string& folder) {
        return std::make_unique<Device>(backend, folder);
    }

    void DeleteAccountAtDesk() {
        const auto deleted =
            desk->On([] { return FrontendServiceClient::Instance().Call(Calls::UserData::DeleteUser); });
        ASSERT_TRUE(desk->RunUntil([&] { return deleted.Done(); }, 10));
    }
    // Expects that the laptop shows this message, and that closing it leads to the title and to a new
    // account.
    void ExpectMessageAndNewAccount(const std::string& message) {
        ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
        EXPECT_EQ(laptop->Reads("_messageTxt"), message);
        laptop->RunFrames(300);  // reconnecting takes less time, and must not replace the message
        EXPECT_EQ(laptop->Reads("_messageTxt"), message);
        laptop->Touch("_closeBtn");
        ASSERT_TRUE(laptop->WaitsFor("_btnGoToLobby"));
        EXPECT_FALSE(laptop->Sees("_closeBtn"));
        laptop->RunFrames(30);
        laptop->Touch("_btnGoToLobby");
        ASSERT_TRUE(laptop->WaitsFor("_btnSkip"));
        EXPECT_NE(laptop->On([] { return AuthManager::Instance().User(); }), kimsId);
    }

    // Returns the number of blocks of each map in the store.
    std::map<std::string, int> CountSavedBlocks() {
        // Reads the backend's folder directly, so drafts on a device don't count. The map sorts by
        // name, which fixes the order in the expected texts: Castle, Castle 2, Tower, Tower 2.
        std::map<std::string, int> maps;
        const std::string folder = Format("{0}/maps/uploads/{1}", accounts, kimsId);
        for (const std::string& file : ListFiles(folder)) {
            // The folder also holds other files of a map, such as its picture.
            if (!file.ends_with(".lm")) continue;
            const auto level = FromMapFile<UserLevelData>(ReadFile(PathIn(folder, file)));
            // Levels are loaded in the desk's client, whichever device saved them. The desk must
            // therefore be running whenever blocks are counted; the tests restart only the laptop.
            maps[std::string(NameOfFile(file))] =
                desk->On([&] { return int(LoadLevelFromData(*level).All<Terrain>().size()); });
        }
        return maps;
    }
    // Lists each map in the store with the number of blocks that were added to the first version of Castle.
    std::string ListAddedBlocks() {
        std::string text;
        // A copy of Castle starts at 0. A new map has one block less than the first Castle, so a
        // new Tower with 3 blocks built is listed as 2.
        for (const auto& [name, blocks] : CountSavedBlocks())
            text += Format("{0}: {1}; ", name, blocks - initialBlocks);
        return text;
    }

    // Static, so that lambdas without captures can read and set it inside a client. The
    // constructor sets it again for each test.
    static inline std::string kimsId;
    // The order of these members matters: the backend needs its folder and the devices need the
    // backend. Destruction runs the other way, so the devices close while the backend still
    // answers.
    const std::string accounts = FreshFolder(), atDesk = FreshFolder(), onLaptop = FreshFolder();
    BackendServer backend{{.Folder = accounts}};
    std::unique_ptr<Device> desk, laptop;
    int initialBlocks = 0;
};

TEST_F(MapOnTwoDevices, KeepsBothVersionsAfterAConflict) {
    // The laptop opens Castle before the desk saves, so its changes are based on a version that is
    // out of date by the time it saves.
    laptop->Edit();
    desk->Build(1, 5);
    desk->Save();
    laptop->Build(2, 7);
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 1; Castle 2: 2; ")
        << "the laptop should save a copy, because the map has changed at the desk";
    EXPECT_EQ(
        laptop->Reads("_txtNotice"), "Castle was changed on another device. Yours is saved as Castle 2.");
    laptop->Build(3, 9);
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 1; Castle 2: 5; ")
        << "the laptop should continue with its own copy";
    laptop->Leave();

    // Castle has 1 added block from the desk, and 4 more make 5. The 5 in Castle 2 come from the
    // laptop's own 2 + 3.
    laptop->Edit();
    laptop->Build(4, 9);
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 5; Castle 2: 5; ")
        << "the laptop should open the map as the desk saved it";

    laptop->Build(1, 11);
    // Closes the client with 5 + 1 = 6 added blocks unsaved. The desk then brings Castle to 7, so
    // the laptop's next save has to put its 6 into Castle 3.
    laptop.reset();
    desk->Leave();
    desk->Edit();
    desk->Build(2, 13);
    desk->Save();
    laptop = Start(onLaptop);
    ASSERT_TRUE(laptop->GoesToTheLobby());
    laptop->Edit();
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 7; Castle 2: 5; Castle 3: 6; ")
        << "unsaved changes should be saved as another copy";
}

TEST_F(MapOnTwoDevices, KeepsBothVersionsAfterSimultaneousSaves) {
    const auto saveBoth = [this](int blocks) {
        desk->Build(blocks, 7);
        laptop->Build(blocks + 1, 7);
        // Both saves start before either client runs on, and the loop below advances the clients
        // frame by frame in turn, so that the saves overlap.
        for (const auto& each : {&desk, &laptop}) (*each)->Touch("_btnSave");
        const auto isSaved = [](const auto& each) {
            return each->On([] { return !Editor().IsRequireSave(); });
        };
        for (int frame = 0; frame < 600 && !(isSaved(desk) && isSaved(laptop)); ++frame)
            for (const auto& each : {&desk, &laptop}) (*each)->RunFrames(1);
    };
    const auto expectBothVersions = [this](const std::string& name) {
        // Either device may win the name, so both orders are right. Only the end of the list is
        // compared, because the Castle maps come before Tower in the second round.
        const std::string built = ListAddedBlocks(), both = name + ": {0}; " + name + " 2: {1}; ";
        EXPECT_TRUE(built.ends_with(Format(both, 1, 2)) || built.ends_with(Format(both, 2, 1))) << built;
    };
    laptop->Edit();
    saveBoth(1);
    expectBothVersions("Castle");

    for (const auto& each : {&desk, &laptop}) {
        (*each)->Leave();
        (*each)->Begin("Tower");
    }
    // ListAddedBlocks() subtracts the blocks of the first version of Castle, which has one more block than a
    // new map.
    saveBoth(2);
    expectBothVersions("Tower");
}

TEST_F(MapOnTwoDevices, KeepsBothVersionsFromTwoWindowsOnOneDevice) {
    laptop->Edit();
    // A third client in the laptop's folder: it shares files and drafts with the laptop, but has
    // an editor of its own.
    const auto window = Start(onLaptop);
    ASSERT_TRUE(window->GoesToTheLobby());
    window->Edit();
    window->Build(1, 5);
    laptop->Build(2, 7);
    window->Save();
    const auto hasDraft = [] { return EditorFiles::HasDraft("Castle"); };
    EXPECT_TRUE(laptop->RunUntil(hasDraft, 5)) << "the unsaved changes should have a draft";
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 1; Castle 2: 2; ");

    laptop->Leave();
    laptop->Edit();
    laptop->Build(2, 9);
    window->Build(3, 11);
    window->Save();
    // The draft has to be written before the laptop closes, because the other window can get these
    // changes only from there. It holds 1 + 2 = 3 added blocks, while the window has saved 1 + 3 =
    // 4 as Castle.
    EXPECT_TRUE(laptop->RunUntil(hasDraft, 5));
    laptop.reset();
    window->Leave();
    window->Edit();
    window->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 4; Castle 2: 2; Castle 3: 3; ")
        << "the draft should be saved as a copy, also by another window";
}

TEST_F(MapOnTwoDevices, IsKeptWhenTheConnectionFails) {
    using enum FaultyMapStore::Connection;
    laptop->Edit();
    // Opening the map once leaves a version on the laptop, which the editor can use when the
    // connection is down.
    laptop->Leave();
    laptop->Maps.State = Down;
    laptop->Edit();
    laptop->Maps.State = Working;
    laptop->Build(1, 5);
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 1; ")
        << "there should be no conflict, because the desk hasn't changed the map";

    for (const FaultyMapStore::Connection failure : {RejectsUploads, LosesResponses}) {
        // The failures have the values 2 and 3, so the rows are at heights 11 and 17, then 13 and
        // 19. None of them meets another row of this test.
        laptop->Build(1, 7 + int(failure) * 2);
        laptop->Maps.State = failure;
        laptop->FailToSave();
        laptop->Maps.State = Working;
        laptop->Build(1, 13 + int(failure) * 2);
        laptop->Save();
    }
    // The first save gave 1, and each round adds a block before and a block after the failure: 1 +
    // 2 + 2 = 5.
    EXPECT_EQ(ListAddedBlocks(), "Castle: 5; ") << "a failed save shouldn't count as one from another device";
    laptop->Leave();

    desk->Leave();
    desk->Edit();
    desk->Build(1, 21);
    desk->Save();
    laptop->Maps.State = Down;
    // The laptop can't see the desk's 6 and opens its own 5. With 2 more it has 7, which must
    // become a copy, as the desk has saved in between.
    laptop->Edit();
    laptop->Maps.State = Working;
    laptop->Build(2, 23);
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 6; Castle 2: 7; ")
        << "without a connection, the editor should open the version that the laptop knows";
}

TEST_F(MapOnTwoDevices, CanBeSavedAgainUnderTheNameOfAFailedSave) {
    laptop->Edit();
    laptop->Maps.State = FaultyMapStore::Connection::RejectsUploads;
    laptop->SaveAs("Tower");
    ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
    laptop->RunFrames(90);
    laptop->Touch("_closeBtn");
    laptop->RunFrames(30);
    laptop->Maps.State = FaultyMapStore::Connection::Working;
    // The failed attempt must not have taken the name: the same name works now, while Castle,
    // which does exist, is refused below.
    laptop->SaveAs("Tower");
    EXPECT_TRUE(laptop->RunUntil([] { return !Editor().IsRequireSave(); }, 10));
    EXPECT_EQ(ListAddedBlocks(), "Castle: 0; Tower: 0; ");
    laptop->SaveAs("Castle");
    ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
    EXPECT_EQ(laptop->Reads("_messageTxt"), "Map name already exists");
}

TEST_F(MapOnTwoDevices, IsKeptApartFromAnotherMapWithTheSameName) {
    laptop->Begin("Tower");
    laptop->Build(3, 7);
    // Tower was never saved on the laptop, so its 3 blocks exist only as a draft when the desk
    // makes a different map of that name.
    laptop.reset();
    desk->Leave();
    desk->Begin("Tower");
    desk->Build(2, 5);
    desk->Save();

    laptop = Start(onLaptop);
    ASSERT_TRUE(laptop->GoesToTheLobby());
    // This puts the desk's Tower into the laptop's folder, next to the draft. The draft must still
    // be recognized as a different map, although the file beside it is now the latest version.
    const auto fetched = laptop->On([] {  // as the game does before a race on this map
        const std::string here = MapUtils::MapLocalPath(kimsId, "Tower");
        return MapUtils::DownloadMap(
            MapUtils::MapRemotePath(kimsId, "Tower", false).Address, here, "lm", {}, false);
    });
    ASSERT_TRUE(laptop->RunUntil([&] { return fetched.Done(); }, 10));
    laptop->On([] { MyMapActions::Edit({NewMap("Tower")}); });
    laptop->WaitForEditor();
    EXPECT_EQ(laptop->Reads("_txtNotice"),
        "Tower was changed on another device. This is yours; saving keeps both.");
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 0; Tower: 1; Tower 2: 2; ");
}

// The save reaches the backend, but the client doesn't receive the response. The second save must not
// make another copy.
TEST_F(MapOnTwoDevices, IsCopiedOnlyOnceWhenASaveIsRepeated) {
    laptop->Edit();
    desk->Build(1, 5);
    desk->Save();
    laptop->Build(2, 7);
    laptop->Maps.State = FaultyMapStore::Connection::LosesResponses;
    laptop->FailToSave();
    // The laptop's upload of Castle 2 arrived, but the laptop stopped at the error. The desk makes
    // this call in its place, so that the backend knows Castle 2 as it would after a complete
    // save.
    const auto saveCall = desk->On([] {
        Frontend::SaveMapRequest request;
        request.set_mapname("Castle 2");
        request.set_mapmode("TimeAttack");
        return FrontendServiceClient::Instance().Call(Calls::Map::SaveMap, request);
    });
    ASSERT_TRUE(desk->RunUntil([&] { return saveCall.Done(); }, 10));
    laptop->Maps.State = FaultyMapStore::Connection::Working;
    // The retry has to recognize Castle 2 as the laptop's own. Taking it for someone else's map
    // would add a Castle 3.
    laptop->Save();
    EXPECT_EQ(ListAddedBlocks(), "Castle: 1; Castle 2: 2; ");
    EXPECT_EQ(
        laptop->Reads("_txtNotice"), "Castle was changed on another device. Yours is saved as Castle 2.");
}

// The map list on the laptop is older than the changes made at the desk.
TEST_F(MapOnTwoDevices, IsNotDeletedIfItHasChangedSinceItWasListed) {
    laptop->Begin("Tower");
    laptop->Build(3, 7);
    laptop.reset();
    laptop = Start(onLaptop);
    ASSERT_TRUE(laptop->GoesToTheLobby());
    const auto remove = [&](const MapSlotData& map) {
        laptop->On([&] { MyMapActions::Delete(map); });
        ASSERT_TRUE(laptop->WaitsFor("_btnCancel"));
        laptop->RunFrames(30);
        laptop->Touch("_btnConfirm");
        ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
        laptop->RunFrames(90);
        laptop->Touch("_closeBtn");
        laptop->RunFrames(30);
    };
    const auto loadMapList = [&] {
        const auto request = laptop->On([] { return MapListProvider::GetMyMapList(); });
        EXPECT_TRUE(laptop->RunUntil([&] { return request.Done(); }, 10));
        return request.Result();
    };
    // Tower is listed first, although it is only a draft so far. The list is a copy and stays as
    // it is while the desk saves and publishes below.
    const MapList listedMaps = loadMapList();
    ASSERT_EQ(listedMaps.size(), 2u);
    desk->Leave();
    desk->Begin("Tower");
    desk->Build(2, 5);
    desk->Save();
    remove(listedMaps.front());
    EXPECT_EQ(ListAddedBlocks(), "Castle: 0; Tower: 1; ")
        << "only the laptop's draft should be deleted, not the desk's map";
    laptop->On([] { EXPECT_FALSE(EditorFiles::HasDraft("Tower")); });

    // Castle was unpublished when the list was loaded, so the laptop asks to delete it on the
    // basis of an old state.
    const auto submitted = desk->On([] {
        Frontend::SubmitMapRequest request;
        request.set_mapname("Castle");
        return FrontendServiceClient::Instance().Call(Calls::Map::SubmitMap, request);
    });
    ASSERT_TRUE(desk->RunUntil([&] { return submitted.Done(); }, 10));
    remove(listedMaps.back());
    EXPECT_EQ(ListAddedBlocks(), "Castle: 0; Tower: 1; ") << "a published map shouldn't be deleted";
}

TEST_F(MapOnTwoDevices, ClosesWhenTheAccountIsDeleted) {
    laptop->Begin("Tower");
    laptop->Build(1, 5);
    DeleteAccountAtDesk();
    ExpectMessageAndNewAccount("This account was deleted on another device.");
    // The new account has to be usable: the editor must open again, with a name that was in use
    // before.
    laptop->Begin("Tower");
}

TEST_F(MapOnTwoDevices, ClosesAfterAMissedNotificationThatTheAccountIsDeleted) {
    laptop->Begin("Tower");
    // The stream must be closed before the account is deleted and opened again only afterwards.
    // The laptop then misses the notification and finds out on reconnecting, which leads to a
    // different message.
    laptop->On([] { OnlineSessionManager::Instance().DisConnectSessionStream(); });
    DeleteAccountAtDesk();
    laptop->On([] { OnlineSessionManager::Instance().ConnectSessionStream(); });
    ExpectMessageAndNewAccount(
        "This device is signed in to another account now. Press Play to go on with that one.");
}

TEST_F(MapOnTwoDevices, IsShownSubmittedAndCopiedInItsLatestVersion) {
    const std::string inStore = Format("{0}/maps/uploads/{1}/Castle", accounts, kimsId);
    const std::string here = Format("{0}/maps/{1}/Castle", onLaptop, kimsId);
    // Leaves an older Castle on the laptop, so that the steps below would show it if the laptop
    // relied on its own files.
    laptop->Edit();
    laptop->Leave();
    desk->Build(3, 5);
    desk->Save();
    ReplaceFile(inStore + ".png", "how it looks now");
    laptop->On([] { LyrithWorldUI::Open(LyrithWorldMenu::MyMaps); });
    EXPECT_TRUE(laptop->RunUntil([&] { return ReadFile(here + ".png") == "how it looks now"; }, 10))
        << "the card should show the latest picture";

    desk->Build(1, 11);
    desk->Save();
    // The desk has 3 + 1 = 4 added blocks now. The copy must have 4 as well, not the number in the
    // laptop's older file.
    laptop->On([] { MyMapActions::Copy({NewMap("Castle")}); });
    ASSERT_TRUE(laptop->WaitsFor("_inputNewLevelName"));
    laptop->Type("Tower");
    laptop->Touch("_btnConfirm");
    ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
    EXPECT_EQ(ListAddedBlocks(), "Castle: 4; Tower: 4; ");
    laptop->RunFrames(90);
    laptop->Touch("_closeBtn");
    laptop->RunFrames(30);

    laptop->On([] { MyMapActions::Submit({NewMap("Castle")}); });
    ASSERT_TRUE(laptop->WaitsFor("_btnCancel"));
    // Saved while the laptop is already asking for confirmation, so the version that goes out has
    // to be the one at the time of confirming, with 5 added blocks.
    desk->Build(1, 7);
    desk->Save();
    laptop->RunFrames(30);
    laptop->Touch("_btnConfirm");
    ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
    EXPECT_EQ(laptop->Reads("_messageTxt"), "Your map is out. Others can run it now!");
    EXPECT_EQ(ListAddedBlocks(), "Castle: 5; Tower: 4; ");

    desk->Build(1, 9);
    // Save() would wait for a success that must not come, and FailToSave() would close the message
    // before it can be read.
    desk->Touch("_btnSave");
    ASSERT_TRUE(desk->WaitsFor("_closeBtn"));
    EXPECT_EQ(desk->Reads("_messageTxt"), "This map is already published. Save yours under another name.");
}

}  // namespace
}  // namespace Orvanta
