/*
 * Feeds keys, mouse buttons, fingers and wheel turns straight into a WindowInput, without a
 * window, and checks what PlayerInput makes of them. Calls on the WindowInput gather changes, and
 * an update of PlayerInput turns them into the state of one frame. The helpers PressedControls and
 * Touches do this update themselves, so each call of them stands for the next frame.
 */
#include "controls/WindowInput.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "core/Text.h"

namespace Orvanta {
namespace {

class WindowInputTest : public testing::Test {
protected:
    GameInstance instance;
    // Members are created in this order and destroyed in reverse, so the instance and its scope
    // exist for as long as the WindowInput does.
    GameInstance::Scope scope{instance};
    WindowInput window;

    static std::string PressedControls() {
        PlayerInput().Update();
        std::vector<std::string_view> paths;
        // The controls come in the order of their index, not in the order in which they were
        // pressed, and the expected texts depend on that.
        for (size_t i = 0; i < Control::Count; ++i)
            if (PlayerInput().IsPressed(Control::At(i))) paths.push_back(Control::At(i).Path());
        return Join(paths, " ");
    }

    static std::string Touches() {
        PlayerInput().Update();
        std::string text;
        for (const Touch& touch : PlayerInput().Touches())
            text += Format("{0} {1} {2}; ", touch.Finger, touch.CurrentPhase, touch.Position.x);
        return text;
    }
};

// Keys are found by Qt's key code and by the native scan code from the X server or the compositor.
TEST_F(WindowInputTest, FindsKeysOnAllKeyboards) {
    // The key code goes first: Z on a German keyboard is z although its scan code is 29 instead of
    // 52. The scan code helps where the key code isn't enough: the Russian letter with 52 is also
    // z, and 50 and 62 tell the two Shift keys apart.
    const struct {
        const char* name;
        int key;
        uint32_t scanCode;
        const char* path;
    } cases[] = {
        {"Z", 'Z', 52, "<Keyboard>/z"},
        {"Z on a German keyboard", 'Z', 29, "<Keyboard>/z"},
        {"a Russian letter", 0x042F, 52, "<Keyboard>/z"},
        {"& on a French 1", '&', 10, "<Keyboard>/digit1"},
        {"left Shift", 0x01000020, 50, "<Keyboard>/leftShift"},
        {"right Shift", 0x01000020, 62, "<Keyboard>/rightShift"},
        {"Caps Lock used as Ctrl", 0x01000021, 66, "<Keyboard>/leftCtrl"},
        {"without a scan code", 0x01000000, 0, "<Keyboard>/escape"},
        {"a key for the volume", 0x01000072, 123, ""},
    };
    for (const auto& c : cases) {
        window.PressKey(c.key, c.scanCode);
        EXPECT_EQ(PressedControls(), c.path) << c.name;
        window.ReleaseKey(c.key, c.scanCode);
        EXPECT_EQ(PressedControls(), "") << c.name;
    }
}

TEST_F(WindowInputTest, ReleasesAllKeys) {
    window.PressKey(',', 59);
    window.PressKey(0x01000020, 50);
    window.ReleaseKey('<', 59);
    EXPECT_EQ(PressedControls(), "<Keyboard>/leftShift")
        << "the comma should be released although Shift has changed its key code";

    window.PressKey('D', 40);
    window.SetPressed(WindowInput::Button::Left, true);
    // The left Shift from above is still down as well, so this has a key of each kind and a mouse
    // button to release.
    window.ReleaseAll();
    EXPECT_EQ(PressedControls(), "");
}

TEST_F(WindowInputTest, KeepsThePositionsOfAClickWithinAFrame) {
    window.MoveMouse({100, 50});
    window.SetPressed(WindowInput::Button::Left, true);
    window.MoveMouse({200, 50});
    window.SetPressed(WindowInput::Button::Left, false);
    window.MoveMouse({300, 50});
    // The whole click falls into one update. The button is up at the end, yet the places of its
    // press, 100, and its release, 200, are kept apart from the mouse's last place, 300.
    EXPECT_EQ(PressedControls(), "");
    EXPECT_EQ(PlayerInput().PressPosition("<Mouse>/leftButton"), Vector2(100, 50));
    EXPECT_EQ(PlayerInput().ReleasePosition("<Mouse>/leftButton"), Vector2(200, 50));
}

TEST_F(WindowInputTest, PointsWithTheFirstFingerOrTheMouse) {
    window.MoveMouse({100, 50});
    window.SetPressed(WindowInput::Button::Left, true);
    EXPECT_EQ(PressedControls(), "<Mouse>/leftButton <Pointer>/press");
    window.SetPressed(WindowInput::Button::Left, false);
    window.MoveFinger(7, Touch::Phase::Began, {10, 10});
    window.MoveFinger(8, Touch::Phase::Began, {90, 90});
    EXPECT_EQ(PressedControls(), "<Pointer>/press");
    EXPECT_EQ(PlayerInput().Value("<Pointer>/position"), Vector2(10, 10));
    EXPECT_EQ(PlayerInput().Value("<Mouse>/position"), Vector2(100, 50));
    // Finger 8 still touches the screen, but it doesn't take over the pointer when the first
    // finger leaves.
    window.MoveFinger(7, Touch::Phase::Ended, {20, 10});
    EXPECT_EQ(PressedControls(), "");

    window.TurnWheel({0, 1});
    window.TurnWheel({0, 0.5f});
    PlayerInput().Update();
    // Turns within one update add up, 1 + 0.5 = 1.5, and the next update starts from zero.
    EXPECT_EQ(PlayerInput().Wheel(), Vector2(0, 1.5f));
    PlayerInput().Update();
    EXPECT_EQ(PlayerInput().Wheel(), Vector2());
}

TEST_F(WindowInputTest, ListsFingersWithTheirPhases) {
    window.MoveFinger(1, Touch::Phase::Began, {10, 0});
    window.MoveFinger(2, Touch::Phase::Began, {50, 0});
    EXPECT_EQ(Touches(), "1 Began 10; 2 Began 50; ");
    window.MoveFinger(1, Touch::Phase::Moved, {15, 0});
    window.MoveFinger(1, Touch::Phase::Moved, {20, 0});
    EXPECT_EQ(Touches(), "1 Moved 20; 2 Stationary 50; ");
    // Two moves within one update become one, from 10 by way of 15 to 20, so the difference is 10.
    EXPECT_EQ(PlayerInput().Touches()[0].Delta, Vector2(10, 0));
    window.MoveFinger(2, Touch::Phase::Ended, {50, 0});
    window.MoveFinger(2, Touch::Phase::Began, {70, 0});
    window.MoveFinger(2, Touch::Phase::Canceled, {70, 0});
    // Finger 2 ends, begins again and is canceled within one update. The old touch and the new one
    // are listed side by side, and the cancellation waits for the next update, so the game sees
    // the new touch begin before it ends.
    EXPECT_EQ(Touches(), "1 Stationary 20; 2 Ended 50; 2 Began 70; ");
    EXPECT_EQ(Touches(), "1 Stationary 20; 2 Canceled 70; ");
    EXPECT_EQ(Touches(), "1 Stationary 20; ");
}

}  // namespace
}  // namespace Orvanta
