/*
 * Opens real windows to check their size, fonts and events, and the ways in which they end the
 * program. Tests with the fixture use the window it provides, while the others create a
 * GameInstance and put it in scope before they open their own. Whatever ends the process runs in a
 * child process of a death test, which is judged by its exit code and by what it wrote to stderr.
 */
#include "app/GameWindow.h"

#include <QtGui/QFontMetrics>
#include <QtQuick/QQuickItem>
#include <QtQuick/QQuickWindow>
#include <csignal>
#include <thread>

#include "app/ContentFonts.h"
#include "app/ScreenPoints.h"
#include "assets/Assets.h"
#include "core/Files.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"
#include "screens/SimulatedInput.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

using GameWindowTest = TestWindow;

TEST_F(GameWindowTest, KeepsTheGameInTheMiddleAt16To9AndDrawsNoMoreThan1920By1080) {
    // The game area is the largest 16:9 rectangle in the window: 1000 x 1000 leaves a height of
    // 1000 * 9 / 16 = 562.5, with (1000 - 562.5) / 2 = 218.75 above and below. In the last case
    // 3840 x 2160 are covered but 1920 x 1080 drawn, so the stage is scaled by 2.
    const struct {
        int width, height;
        QRectF game;
        QSizeF drawn;
    } cases[] = {
        {1280, 720, {0, 0, 1280, 720}, {1280, 720}},
        {1000, 1000, {0, 218.75, 1000, 562.5}, {1000, 562.5}},
        {2560, 1080, {320, 0, 1920, 1080}, {1920, 1080}},
        {3840, 2400, {0, 120, 3840, 2160}, {1920, 1080}},
    };
    for (const auto& c : cases) {
        Window().QuickWindow().resize(c.width, c.height);
        const QQuickItem& stage = Window().StageArea();
        // Mapping to the scene includes the scale of the stage, which its own size doesn't show.
        EXPECT_EQ(stage.mapRectToScene({{}, stage.size()}), c.game);
        EXPECT_EQ(stage.size(), c.drawn);
        // Items count y downwards and the game's screen counts it upwards, so y = 0 becomes 1080,
        // whatever the size of the stage.
        EXPECT_EQ(ToScreen(stage, {c.drawn.width(), 0}), Vector2(1920, 1080)) << "the upper right corner";
    }
}

// On the square display the default is the full width of 800 and 800 * 9 / 16 = 450 in height.
TEST(GameWindowSize, FitsTheDisplayUnlessItIsSet) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    EXPECT_EQ(GameWindow().QuickWindow().size(), QSize(800, 450))
        << "expected a window for the tests' display of 800 x 800";
    EXPECT_EQ(GameWindow({.Size = Vector2Int{1280, 720}}).QuickWindow().size(), QSize(1280, 720));
}

// Returns whether the letter in the font file of the folder app/content can be drawn.
bool CanDrawContentFont() {
    constexpr uint letter = 0xE000;
    return QFontMetrics(QFont("NanumSquareRound")).inFontUcs4(letter);
}

TEST_F(GameWindowTest, DrawsLettersOfTheContentsOwnFonts) {
    // Without this check, a font that was there from the start could make the test pass.
    EXPECT_FALSE(CanDrawContentFont());
    Assets().AddFolder(TEST_FILES "/window/app/content");
    UseContentFonts();
    EXPECT_TRUE(CanDrawContentFont());
}

TEST(GameWindowFonts, AreLoadedWithTheWindow) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Assets().AddFolder(TEST_FILES "/window/app/content");
    const GameWindow window;
    EXPECT_TRUE(CanDrawContentFont());
}

// Runs beside the window's loop and notes how far it got. The string is held by reference and must
// last until the loop has ended.
Task<> HideShowAndClose(std::string& events) {
    const Task<> shown = UnscaledDelay(0.1);
    co_await shown;
    events += "shown, ";
    Window().QuickWindow().hide();
    // If hiding the window ended the loop, this wait wouldn't finish and "hidden" would be
    // missing.
    const Task<> hidden = UnscaledDelay(0.2);
    co_await hidden;
    events += "hidden, ";
    Window().QuickWindow().show();
    Window().QuickWindow().close();
}

// Writes into the caller's string, so that the quit can be put in order with the entries of
// others.
class QuitListener final : public Listener<QuitEvent> {
public:
    std::string& events;
    explicit QuitListener(std::string& events) : events(events) { StartListening(); }
    void OnEvent(const QuitEvent&) override { events += "quit"; }
};

TEST_F(GameWindowTest, KeepsRunningWhileHiddenUntilItIsClosed) {
    std::string events;
    const QuitListener listener(events);
    HideShowAndClose(events);
    Window().Run();
    EXPECT_EQ(events, "shown, hidden, quit");
}

class MinimiseListener final : public Listener<MinimiseEvent> {
public:
    std::string events;
    MinimiseListener() { StartListening(); }
    void OnEvent(const MinimiseEvent& event) override {
        events += event.IsMinimised ? "minimised " : "restored ";
    }
};

TEST_F(GameWindowTest, PostsAnEventWhenItIsMinimised) {
    const MinimiseListener listener;
    // No loop is run here, so both events must have been posted by the time showNormal() returns.
    Window().QuickWindow().showMinimized();
    Window().QuickWindow().showNormal();
    EXPECT_EQ(listener.events, "minimised restored ");
}

TEST(GameWindowDeathTest, QuitsProperlyOnSigtermAndSighup) {
    // A new process, because a requested quit can't be undone.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto play = [](int signal) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        GameWindow window;
        std::string events;
        const QuitListener listener(events);
        // The signal is raised a frame later, when Run() is already going. It is passed as a
        // parameter because a coroutine keeps copies of its parameters, while captures would be
        // gone with the temporary lambda.
        const Task<> logout = [](int signal) -> Task<> {
            co_await NextFrame();
            std::raise(signal);
        }(signal);
        window.Run();
        // EXPECT_EXIT compares its pattern with stderr, so this shows that the listener heard of
        // the quit.
        std::fputs(events.c_str(), stderr);
        // This is reached only if Run() returns; a process killed by the signal would have no exit
        // code. _Exit() skips the destructors.
        std::_Exit(0);
    };
    EXPECT_EXIT(play(SIGTERM), testing::ExitedWithCode(0), "quit");
    EXPECT_EXIT(play(SIGHUP), testing::ExitedWithCode(0), "quit");
}

// Qt logs this warning from the render thread when the connection to the display is lost.
TEST(GameWindowDeathTest, SavesPreferencesWhenTheDisplayIsLost) {
    GTEST_FLAG_SET(death_test_style, "fast");  // a fork, which has the same data folder
    const std::string folder = FreshFolder();
    const auto play = [&folder] {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        SetDataFolder(folder);
        const GameWindow window;
        // Nothing here asks for the preferences to be saved, so that has to happen on the way out.
        Preferences().Set("Volume", 7);
        // The message comes from another thread, as it does from Qt. If the process survived it,
        // play() would return and the test would fail.
        std::thread([] { qWarning("The X11 connection broke: I/O error (code 1)"); }).join();
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(1), "The connection to the display is lost");
    // The child wrote this file and the parent reads it.
    EXPECT_NE(ReadFile(folder + "/preferences.json").find("Volume"), std::string::npos);
}

TEST(GameWindowDeathTest, SaysWhatIsMissingWithoutADisplay) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a new process, in which Qt hasn't been started yet
    const auto open = [] {
        // Both variables must be set before the window is created, and they change in the child
        // process alone.
        setenv("QT_QPA_PLATFORM", "xcb", 1);
        unsetenv("DISPLAY");
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        const GameWindow window;
    };
    EXPECT_EXIT(open(), testing::ExitedWithCode(1), "needs a display");
}

}  // namespace
}  // namespace Orvanta
