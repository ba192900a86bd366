/*
 * Sends keys, touches, mouse presses and wheel turns to the test window and checks what reaches
 * the game's input, a text field and the mouse pointer. The fixture opens the input and enables
 * one action on the R key, which shows whether a key has counted for the game. Qt handles a sent
 * event before sendEvent returns, so the field's text can be checked at once, whereas actions are
 * checked after a frame.
 */
#include <QtCore/QCoreApplication>
#include <QtQuick/QQuickWindow>

#include "controls/InputAction.h"
#include "controls/InputSystem.h"
#include "screens/AllWidgets.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

class InputAtTheWindow : public TestWindow {
protected:
    struct Actions final : InputActionMap {
        Actions() : InputActionMap("Player") {}
        InputAction Restart{this, "Restart", {"<Keyboard>/r"}};
    } actions;

    InputAtTheWindow() {
        PlayerInput().Open();
        actions.Enable();
    }
};

TEST_F(InputAtTheWindow, StartsActionsUnlessATextFieldHasTheFocus) {
    AllWidgets& screen = View::Create<AllWidgets>();
    SimulateTyping("r");
    RunFrames(1);
    EXPECT_TRUE(actions.Restart.WasPressed());

    // From here on the key belongs to the field: the field gets the second "r", and the action
    // doesn't start.
    screen._input.Focus();
    SimulateTyping("r");
    RunFrames(1);
    EXPECT_FALSE(actions.Restart.WasPressed());
    EXPECT_EQ(screen._input.Get(), "r");
}

TEST_F(InputAtTheWindow, DoesntTypeRepeatsOfAKeyThatWasHeldBefore) {
    AllWidgets& screen = View::Create<AllWidgets>();
    const auto press = [](int key, const char* text, bool isRepeated) {
        QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier, text, isRepeated);
        QCoreApplication::sendEvent(&Window().QuickWindow(), &event);
    };
    constexpr bool isFirst = false, isRepeat = true;
    press(Qt::Key_D, "d", isFirst);
    screen._input.Focus();
    // D went down before the field had the focus, so its repeats must not be typed. O goes down
    // inside the field, so its first press and its repeat both count and give "oo".
    for (int i = 0; i < 3; ++i) press(Qt::Key_D, "d", isRepeat);
    press(Qt::Key_O, "o", isFirst);
    press(Qt::Key_O, "o", isRepeat);
    EXPECT_EQ(screen._input.Get(), "oo");
}

// Some displays report a held key as released and pressed again in the same millisecond.
class KeyReportedAsPressedAgain : public InputAtTheWindow {
protected:
    // The time decides whether a release is real: a press with the same time as the release before
    // it means that the key is still held. sendEvent doesn't take ownership, so the event can live
    // on the stack.
    static void Send(QEvent::Type type, quint64 time) {
        QKeyEvent event(type, Qt::Key_R, Qt::NoModifier, "r");
        event.setTimestamp(time);
        QCoreApplication::sendEvent(&Window().QuickWindow(), &event);
    }
};

TEST_F(KeyReportedAsPressedAgain, DoesntWriteIntoATextField) {
    AllWidgets& screen = View::Create<AllWidgets>();
    Send(QEvent::KeyPress, 1000);
    screen._input.Focus();
    Send(QEvent::KeyRelease, 1500);
    Send(QEvent::KeyPress, 1500);
    EXPECT_EQ(screen._input.Get(), "");
    // This release and the next press are 100 milliseconds apart, so they are a real new press and
    // the field gets its "r".
    Send(QEvent::KeyRelease, 1600);
    Send(QEvent::KeyPress, 1700);
    EXPECT_EQ(screen._input.Get(), "r");
}

TEST_F(KeyReportedAsPressedAgain, DoesntStartItsActionAgain) {
    Send(QEvent::KeyPress, 1000);
    RunFrames(1);
    Send(QEvent::KeyRelease, 1500);
    Send(QEvent::KeyPress, 1500);
    RunFrames(1);
    EXPECT_FALSE(actions.Restart.WasPressed() || actions.Restart.WasReleased());
    // The key still counts as held after the pair at 1500, so this later release must end the
    // action.
    Send(QEvent::KeyRelease, 1600);
    RunFrames(1);
    EXPECT_TRUE(actions.Restart.WasReleased());
}

TEST_F(InputAtTheWindow, HasPositionsInScreenPoints) {
    SimulatedFinger::Mouse().Press({960, 810});
    SimulatedFinger finger;
    finger.Press({100, 200});
    RunFrames(1);
    EXPECT_EQ(PlayerInput().Value("<Mouse>/position"), Vector2(960, 810));
    EXPECT_TRUE(PlayerInput().WasPressed("<Mouse>/leftButton"));
    // The mouse is pressed too but isn't listed as a touch.
    ASSERT_EQ(PlayerInput().Touches().size(), 1u);
    EXPECT_EQ(PlayerInput().Touches()[0].Position, Vector2(100, 200));
    finger.Release();
    SimulateWheel({960, 540}, {0, -2});
    RunFrames(1);
    // A finger that has been lifted stays in the list for this frame, so the game can see that its
    // touch ended.
    EXPECT_EQ(PlayerInput().Touches()[0].CurrentPhase, Touch::Phase::Ended);
    EXPECT_EQ(PlayerInput().Wheel(), Vector2(0, -2));
}

TEST_F(InputAtTheWindow, ShowsThePointerOnlyWhileTheMouseIsUsed) {
    const auto isHidden = [this] {
        // The pointer's shape is compared after a frame, which gives the window time to change it.
        RunFrames(1);
        return Window().QuickWindow().cursor().shape() == Qt::BlankCursor;
    };
    EXPECT_FALSE(isHidden());
    SimulateTyping("r");
    EXPECT_TRUE(isHidden());
    SimulatedFinger mouse = SimulatedFinger::Mouse();
    mouse.Press({960, 810});
    EXPECT_FALSE(isHidden());
    mouse.Release();
    SimulateTyping("r");
    EXPECT_TRUE(isHidden());
}

}  // namespace
}  // namespace Orvanta
