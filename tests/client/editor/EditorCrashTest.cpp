/*
 * Plays one long editing session and checks after each step which maps a restarted game would
 * find. A hook that runs before each file change adds a copy of the disk to a list while the step
 * runs. Afterwards the final state must match the step's expected maps exactly, and each copy from
 * within the step must lie between the maps before it and after it. The steps build on each other,
 * so their order and the cell counts belong together.
 */
#include <sqlite3.h>

#include <filesystem>
#include <functional>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "editor/EditorPlayer.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/BlockPlacement.h"
#include "lobby/world/mine/CreateLevelPopupUI.h"
#include "lobby/world/mine/MyMapActions.h"
#include "lobby/world/mine/UnsavedMaps.h"
#include "online/EditorFiles.h"
#include "presentation/popups/AnnouncementUI.h"
#include "support/BeforeFileChange.h"

// The program can end between any two changes on disk, through a crash or a power failure. Here a player
// creates, edits and deletes maps. Just before each file changes, the test copies what is on disk. Afterwards
// it starts the game with each of these copies.

namespace Orvanta {
namespace {

// The number of ground cells of each of the player's maps, by the map's name.
using Maps = std::map<std::string, size_t>;

// The map is sorted by name, so equal maps give equal texts, such as "Castle: 98; Tower: 103; ".
// Comparing texts makes a failed check readable.
std::string ToText(const Maps& maps) {
    std::string text;
    for (const auto& [name, blocks] : maps) text += Format("{0}: {1}; ", name, blocks);
    return text;
}

// Whether each found map is as it was before the step or after it, and all ground that exists both before and
// after the step was found, under whatever name.
bool IsBetween(const Maps& found, const Maps& before, const Maps& after) {
    // Needs the same name and the same number of cells.
    const auto has = [](const Maps& maps, const auto& map) {
        const auto same = maps.find(map.first);
        return same != maps.end() && same->second == map.second;
    };
    // Looks at the number of cells only, so ground also counts as found when it has moved to
    // another name.
    const auto hasGround = [](const Maps& maps, size_t blocks) {
        return std::ranges::any_of(maps, [blocks](const auto& map) { return map.second == blocks; });
    };
    // For example, if {Castle: 98} becomes {Castle: 98, Tower: 103}, finding only Castle with 98
    // is fine. Finding nothing is not, because 98 exists on both sides, and finding Tower with 98
    // is not, because neither side has such a map.
    return std::ranges::all_of(found, [&](const auto& map) { return has(before, map) || has(after, map); }) &&
           std::ranges::all_of(before, [&](const auto& map) {
               return !hasGround(after, map.second) || hasGround(found, map.second);
           });
}

class EditorCrash : public testing::Test {
protected:
    struct DiskCopy {
        // NextChange is the file that was about to change, and is empty for a copy that is made
        // after a step.
        std::string Device, Store, NextChange;
        // The accounts aren't copied with the disk, so the names that the backend knew at that
        // moment are kept here.
        std::vector<std::string> KnownToBackend;
    };

    // The members already exist when this runs, so signing in and opening the lobby produce no
    // copies. The destructor removes the hook before the function it points to is destroyed.
    EditorCrash() { BeforeFileChange = &copyBeforeChange; }
    ~EditorCrash() override { BeforeFileChange = nullptr; }

    // Uses hard links. This works because the game never changes a file in place but replaces it, so that a
    // link keeps the old content.
    DiskCopy CopyDisk(const std::string& before = "") const {
        using std::filesystem::copy_options;
        // Each copy gets folders of its own, so a game that is started with it can't change the
        // disk of the running game or another copy.
        DiskCopy copy{FreshFolder(), FreshFolder(), before, {}};
        constexpr auto all =
            copy_options::recursive | copy_options::create_hard_links | copy_options::overwrite_existing;
        std::filesystem::copy(device, copy.Device, all);
        std::filesystem::copy(store, copy.Store, all);
        sqlite3* database = nullptr;
        sqlite3_open_v2((accounts + "/accounts.db").c_str(), &database, SQLITE_OPEN_READONLY, nullptr);
        // SQLite calls this once for each row. Returning anything but 0 would stop the query and
        // make it fail.
        const auto add = [](void* names, int, char** values, char**) {
            static_cast<std::vector<std::string>*>(names)->push_back(values[0]);
            return 0;
        };
        EXPECT_EQ(
            sqlite3_exec(database, "SELECT name FROM map", add, &copy.KnownToBackend, nullptr), SQLITE_OK);
        sqlite3_close(database);
        return copy;
    }

    // Starts the game with this copy of the disk, and returns what the editor opens for each map that the
    // player sees.
    static Maps AfterRestart(const DiskCopy& copy) {
        TestGame game;
        FolderMapStore store(copy.Store);
        // A map can be both known to the backend and have a draft. Its name is then in the list
        // twice, which only opens it twice, because the result is stored by name.
        std::vector<std::string> names = copy.KnownToBackend;
        game.On([&] {
            SetDataFolder(copy.Device);
            MapStore.Plug(store);
            for (const EditorFiles::Draft& draft : EditorFiles::FindDrafts()) names.push_back(draft.MapName);
        });
        Maps maps;
        for (const std::string& name : names) {
            const auto opening = game.On([&] {
                EditorFiles::ChooseMap({name, UserDataManager::Instance().UserData.UserId});
                return EditorFiles::OpenChosenMap();
            });
            game.RunUntil([&] { return opening.Done(); }, 5);
            maps[name] = opening.Result().Map.All<Terrain>().size();
        }
        // The store is a local object that ends before the game does, so the game has to let go of
        // it first.
        game.On([] { MapStore.Unplug(); });
        return maps;
    }

    // The folders are declared before the backend and the player that use them, so they are ready
    // when those are constructed.
    const std::string accounts = FreshFolder(), device = FreshFolder(), store = FreshFolder();
    std::vector<DiskCopy> diskCopies;
    std::function<void(const std::string&)> copyBeforeChange = [this](const std::string& file) {
        // Ignores the accounts as well as the games that AfterRestart starts. Those write to the
        // folders of a copy, so checking a copy doesn't produce more copies.
        if (file.starts_with(device) || file.starts_with(store)) diskCopies.push_back(CopyDisk(file));
    };
    BackendServer backend{{.Folder = accounts}};
    EditorPlayer kim{backend, store, "Kim", device};
};

TEST_F(EditorCrash, NeitherLosesNorRestoresMaps) {
    TestClient& game = kim.Game;
    const auto waitForEditor = [&] {
        ASSERT_TRUE(game.WaitsFor("_btnBlocks"));
        // The middle of the screen is covered until the map has loaded, so only then can the step
        // touch the map.
        ASSERT_TRUE(game.RunUntil([] { return !IsOverWidget({960, 600}); }, 10)) << "the map didn't load";
    };
    const auto name = [&](const char* map) {
        ASSERT_TRUE(game.WaitsFor("_inputNewLevelName"));
        game.Type(map);
        game.Touch("_btnConfirm");
    };
    const auto confirm = [&] {
        ASSERT_TRUE(game.WaitsFor("_btnCancel"));
        game.RunFrames(30);
        game.Touch("_btnConfirm");
    };
    const auto begin = [&](const char* map) {
        game.On([] { UIManager::Instance().OpenUI<CreateLevelPopupUI>(); });
        name(map);
        waitForEditor();
    };
    const auto edit = [&](const char* map) {
        game.On([map] { MyMapActions::Edit({NewMap(map)}); });
        waitForEditor();
    };
    // Adds a row of five cells, from x = 4 to x = 8. Each call on the same map needs another
    // height, because cells that already exist wouldn't raise the count: a new map has 93 cells,
    // then 98, then 103.
    const auto build = [&](int height) {
        game.On([height] {
            ConfirmBlockPlacement(Editor().Map(), TileType::Block, {4, height}, {8, height});
            // The placement changes the map directly, so the editor has to be told about it.
            Editor().NotifyChanged();
        });
    };
    const auto undo = [&] { game.Touch("_btnUndo"); };
    const auto save = [&] { game.Touch("_btnSave"); };
    const auto leave = [&] {
        game.Touch("_btnQuit");
        game.RunFrames(2);
        // Leaving asks different questions depending on the state of the map, so this answers
        // whichever one is open.
        if (game.Sees("_btnReturnToLobby"))
            game.Touch("_btnReturnToLobby");
        else
            confirm();
        ASSERT_TRUE(game.GoesToTheLobby());
    };

    // ExpectedMaps is what a restart should find after the step, including changes that are only
    // in a draft. That is why clearing Castle gives 0 cells before anything is saved.
    const struct {
        const char* Name;
        std::function<void()> Action;
        Maps ExpectedMaps;
    } steps[] = {
        {"creates a map", [&] { begin("Castle"); }, {{"Castle", 93}}},
        {"saves the new map", save, {{"Castle", 93}}},
        {"builds ground", [&] { build(5); }, {{"Castle", 98}}},
        {"clears the map", [&] { game.On([] { Editor().ResetLevel(); }); }, {{"Castle", 0}}},
        {"undoes the clearing", undo, {{"Castle", 98}}},
        {"plays the map",
            [&] {
                game.Touch("_btnPlay");
                ASSERT_TRUE(game.WaitsFor("_btnClose"));
                game.RunFrames(30);
                game.Touch("_btnClose");
                waitForEditor();
            },
            {{"Castle", 98}}},
        {"saves the ground", save, {{"Castle", 98}}},
        {"clears the map again", [&] { game.On([] { Editor().ResetLevel(); }); }, {{"Castle", 0}}},
        {"undoes the second clearing", undo, {{"Castle", 98}}},
        {"builds more ground", [&] { build(7); }, {{"Castle", 103}}},
        {"saves the map under another name",
            [&] {
                // The five unsaved cells go to the copy. Castle falls back to the 98 cells of its
                // last save, and Tower gets 103.
                game.Touch("_btnMap");
                ASSERT_TRUE(game.WaitsFor("_btnCopy"));
                game.Touch("_btnCopy");
                name("Tower");
            },
            {{"Castle", 98}, {"Tower", 103}}},
        {"builds in the copy", [&] { build(9); }, {{"Castle", 98}, {"Tower", 108}}},
        {"leaves without saving", leave, {{"Castle", 98}, {"Tower", 103}}},
        {"opens the first map", [&] { edit("Castle"); }, {{"Castle", 98}, {"Tower", 103}}},
        {"builds in the first map", [&] { build(11); }, {{"Castle", 103}, {"Tower", 103}}},
        {"saves the first map", save, {{"Castle", 103}, {"Tower", 103}}},
        {"leaves the editor", leave, {{"Castle", 103}, {"Tower", 103}}},
        {"copies the second map",
            [&] {
                game.On([] { MyMapActions::Copy({NewMap("Tower")}); });
                name("Tower 2");
            },
            {{"Castle", 103}, {"Tower", 103}, {"Tower 2", 103}}},
        {"submits the copy",
            [&] {
                game.On([] { MyMapActions::Submit({NewMap("Tower 2")}); });
                confirm();
            },
            {{"Castle", 103}, {"Tower", 103}, {"Tower 2", 103}}},
        {"deletes the second map",
            [&] {
                game.On([] {
                    commons::MapEntry saved = NewMap("Tower");
                    // Accessing the mutable field makes the message present in the entry, even
                    // though it stays empty. The entries in the other steps don't have it.
                    saved.mutable_publishdata();
                    MyMapActions::Delete({saved});
                });
                // The next step reuses the name Tower and expects the 93 cells of a new map, so
                // nothing of the deleted map may be left under that name.
                confirm();
            },
            {{"Castle", 103}, {"Tower 2", 103}}},
        {"creates a map with the deleted one's name", [&] { begin("Tower"); },
            {{"Castle", 103}, {"Tower", 93}, {"Tower 2", 103}}},
        {"builds in the new map", [&] { build(5); }, {{"Castle", 103}, {"Tower", 98}, {"Tower 2", 103}}},
        {"leaves the new map without saving", leave, {{"Castle", 103}, {"Tower 2", 103}}},
    };
    // Empty at first, so a crash during the first step may leave either no map or the complete new
    // one.
    Maps before;
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Name);
        diskCopies.clear();
        ASSERT_NO_FATAL_FAILURE(step.Action());
        game.RunFrames(180);  // until the draft is on disk
        game.On(&AnnouncementUI::ClearQueue);
        // Takes the copies out of the list, so that the loop below works on a list that the hook
        // can't change.
        const std::vector<DiskCopy> copiesOfStep = std::exchange(diskCopies, {});
        // Stops the test on a difference, since each later step starts from this state. The copies
        // are checked with EXPECT instead, so that one run reports every bad moment of the step.
        ASSERT_EQ(ToText(AfterRestart(CopyDisk())), ToText(step.ExpectedMaps));
        for (const DiskCopy& copy : copiesOfStep) {
            const Maps found = AfterRestart(copy);
            EXPECT_TRUE(IsBetween(found, before, step.ExpectedMaps))
                << "the maps after a crash before the change of " << copy.NextChange << ": " << ToText(found);
        }
        before = step.ExpectedMaps;
    }
}

}  // namespace
}  // namespace Orvanta
