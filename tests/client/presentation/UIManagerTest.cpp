/*
 * Tests how UIManager stacks, hides and closes screens, how the list of a scene's screens is
 * loaded, and which calls the screens receive. The screen classes differ only in the flags and
 * hooks that they override. The fixture writes a QML file for each concrete class and screen lists
 * for a few scenes, then enters Town. Tests pass short words to Do, which turns them into calls,
 * events or key presses, and compare the outcome with Visible, the number of open screens or
 * `steps`.
 */
#include "presentation/UIManager.h"

#include <nlohmann/json.hpp>

#include "app/QmlFiles.h"
#include "assets/Assets.h"
#include "controls/InputDevice.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {

namespace {

std::string steps;  // the calls that the screens have received, in order

// A screen that records its calls in `steps`.
class RecordingScreen : public IBaseUI {
    Task<> OnOpen() override {
        Record("opens");
        return {};
    }
    void BeforeOtherUIOpen() override { Record("makes way"); }
    void OnClose() override { Record("closes"); }

    // ClassName gives the name of the concrete class, so one method serves all screens and yields
    // texts such as "Shop opens, Shop makes way".
    void Record(const char* step) {
        const std::string name = ClassName();
        steps += Format(steps.empty() ? "{0} {1}" : ", {0} {1}", name, step);
    }
};

}  // namespace

class Shop final : public RecordingScreen {};
class Pass final : public RecordingScreen {};
// An overlay leaves the screen below it visible: Shop and Hint show together, while Pass hides
// Shop.
class Hint final : public RecordingScreen {
    bool IsOverlay() const override { return true; }
};
class Notice final : public RecordingScreen {
    bool IsOverlay() const override { return true; }
    bool IsCache() const override { return true; }
};
// Being cached isn't enough to stay open when the scene changes: after "Shop Book Notice away"
// only Notice is left, which is also an overlay.
class Book final : public RecordingScreen {
    bool IsCache() const override { return true; }
};
// The back key opens this screen if there is nothing to close, also above a single full screen
// such as Shop. A second press closes it.
class Leave final : public PauseUI {
    bool IsOverlay() const override { return true; }
};
// A result screen, which handles the back key itself.
class Result final : public RecordingScreen {
    // True tells the caller that the key has been used. Hide closes the screen, so nothing is open
    // after "Result back", and Leave doesn't appear either.
    bool HandleBackKey() override {
        Hide();
        return true;
    }
};
REGISTER_COMPONENT(Result)
REGISTER_COMPONENT(Shop)
REGISTER_COMPONENT(Pass)
REGISTER_COMPONENT(Hint)
REGISTER_COMPONENT(Notice)
REGISTER_COMPONENT(Book)
REGISTER_COMPONENT(Leave)

namespace {

class ScreenStack : public TestWindow {
protected:
    // The folder with the screen lists must be added before Enter loads Town, and the UIManager
    // must exist by then to hold the screens.
    ScreenStack() {
        Assets().AddFolder(Files());
        LocalizationManager::Load();
        GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
        View::Create<UIManager>();
        Enter("Town");
    }
    ~ScreenStack() override { UIManager::Instance().Object().DestroyNow(); }

    void Enter(const char* scene) {
        Screens->Load(scene);
        // Load returns a task that isn't awaited here; these frames let it finish.
        RunFrames(2);
    }

    void Do(const std::string& act) {
        UIManager& screens = UIManager::Instance();
        if (act == "Shop") screens.OpenUI<Shop>();
        if (act == "Pass") screens.OpenUI<Pass>();
        if (act == "Hint") screens.OpenUI<Hint>();
        if (act == "Notice") screens.OpenUI<Notice>();
        if (act == "Book") screens.OpenUI<Book>();
        if (act == "-Shop") screens.CloseUI<Shop>();
        if (act == "-Pass") screens.CloseUI<Pass>();
        if (act == "-Pause") screens.CloseUI<PauseUI>();
        if (act == "all") screens.CloseAllUI();
        if (act == "lock") screens.IsEscapeLocked = true;
        if (act == "away") Enter("Away");
        if (act == "home") Enter("Town");
        if (act == "load") Screens->Open("LoadingUI", {{"scene", "Town"}});
        if (act == "Result") Screens->Open("Result", {});
        if (act == "B") Post(MenuBackEvent{});  // by the gamepad, or by a click beside a popup
        if (act == "back") {
            InputDevice hands;
            hands.Press("<Keyboard>/escape");
            RunFrames(1);
        }
    }

    // Returns the names of the visible screens, the lowest first.
    static std::string Visible() {
        std::string names;
        // Screens that are always there are left out, as they would only clutter the expected
        // names.
        for (const IBaseUI* screen : LoadedScenes().GetAll<IBaseUI>())
            if (!screen->IsAlwaysThere()) names += (names.empty() ? "" : " ") + screen->ClassName();
        return names;
    }

private:
    static const std::string& Files() {
        static const std::string folder = [] {
            const std::string files = FreshFolder();
            for (const char* name : {"Shop", "Pass", "Hint", "Notice", "Book", "Leave", "Result"})
                ReplaceFile(Format("{0}/{1}.qml", files, name), "import Orvanta\nScreenFrame {}\n");
            ReplaceFile(files + "/screens/Town.screens.json",
                R"({ "Center": ["Shop", "Pass", "Hint", "Leave", "Result"], "Top": ["Notice", "Book"] })");
            ReplaceFile(files + "/screens/Away.screens.json", "{}");
            // A wrong layer and a wrong name stand beside the valid Shop, which must still load.
            // The list of Broken lacks a closing bracket, so nothing in it can be used.
            ReplaceFile(
                files + "/screens/Typos.screens.json", R"({ "Centre": ["Pass"], "Top": ["Shpo", "Shop"] })");
            ReplaceFile(files + "/screens/Broken.screens.json", R"({ "Center": ["Shop" )");
            AddQmlFolder(files);
            return files;
        }();
        return folder;
    }
};

TEST_F(ScreenStack, ShowsTheTopScreenAndItsOverlays) {
    // `open` also counts the screens hidden below the top one: "Shop Pass" shows only Pass but
    // counts 2. Hint stays above the newer Pass, yet back closes Pass, which was opened last.
    // After "all", the first screen, Shop, is left. LoadingUI isn't counted, and back closes
    // nothing while it is shown.
    const struct {
        const char* acts;
        const char* visible;
        int open;
    } cases[] = {
        {"Shop", "Shop", 1},
        {"Shop Pass", "Pass", 2},
        {"Shop Pass -Pass", "Shop", 1},
        {"Shop Pass -Shop", "Pass", 1},
        {"Shop Pass Shop", "Shop", 2},  // an open screen moves to the top
        {"Shop Hint", "Shop Hint", 2},
        {"Shop Hint Pass", "Pass Hint", 3},
        {"Shop Hint Pass back", "Shop Hint", 2},
        {"Shop Hint Pass all", "Shop", 1},
        {"back", "Leave", 1},
        {"Shop back", "Shop Leave", 2},
        {"Shop back back", "Shop", 1},
        {"Shop back -Pause", "Shop Leave", 2},  // CloseUI closes only screens of exactly this class
        {"Hint back", "", 0},
        {"Shop lock back", "Shop", 1},
        {"Shop Hint B", "Shop", 1},
        {"B", "", 0},
        {"Result back", "", 0},
        {"Result B", "", 0},
        {"Shop Book Notice away", "Notice", 1},
        {"Shop away", "", 0},
        // Cached overlays survive a change of the scene, and stay above other screens.
        {"Notice home Shop back", "Shop", 1},
        {"Shop Pass load back", "Pass LoadingUI", 2},
    };
    for (const auto& c : cases) {
        for (const std::string& act : Split(c.acts, " ")) Do(act);
        EXPECT_EQ(Visible(), c.visible) << c.acts;
        EXPECT_EQ(UIManager::Instance().CountUIList(), c.open) << c.acts;
        // A new manager for each case drops the open and cached screens and the escape lock, which
        // would otherwise change the next case.
        UIManager::Instance().Object().DestroyNow();
        View::Create<UIManager>();
        Enter("Town");
    }
}

// Mistakes in the file that lists a scene's screens must not keep players from entering the scene.
TEST_F(ScreenStack, SkipsScreensThatCantBeCreated) {
    const struct {
        const char *scene, *says;
        bool hasShop;
    } cases[] = {
        {"Typos", "Typos.screens.json: there is no layer 'Centre'", true},
        {"Typos", "screens/Typos: can't create the screen Shpo", true},
        {"Broken", "Broken.screens.json:1", false},
        {"Nowhere", "Nowhere.screens.json", false},
    };
    for (const auto& c : cases) {
        std::string log;
        const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
        // Two cases load Typos. Unloading its list lets the second one read the file and log its
        // mistakes again.
        Assets().UnloadUnused();
        const Task<> load = Screens->Load(c.scene);
        RunFrames(2);
        // The load must end without an error even if the list is broken or absent; the problem
        // only goes to the log.
        EXPECT_TRUE(load.Done() && !load.Failed()) << c.scene;
        EXPECT_NE(log.find(c.says), log.npos) << log;
        EXPECT_EQ(UIManager::Instance().GetUI<Shop>() != nullptr, c.hasShop) << c.scene;
        EXPECT_EQ(log.find(LocalizationManager::Get("error_content")) == log.npos, c.hasShop)
            << "a message should appear if no screen could be loaded";
    }
}

TEST_F(ScreenStack, NotifiesScreensWhenTheyOpenAndClose) {
    // The string is global, so it may still hold calls from earlier tests.
    steps.clear();
    // When Pass opens, Shop is first asked to make way and then closed. Shop's OnOpen doesn't run
    // again when it reappears after Pass. The overlay Hint also makes Shop give way, but doesn't
    // close it.
    for (const char* act : {"Shop", "Pass", "-Pass", "Hint"}) Do(act);
    EXPECT_EQ(steps,
        "Shop opens, Shop makes way, Shop closes, Pass opens, Pass closes, Shop makes way, Hint opens");
}

}  // namespace
}  // namespace Orvanta
