/*
 * Presses a button and pulls a stick on a touch screen with a simulated finger, then checks the
 * gamepad key, the stick's value and the place of its knob. Input is handled when a frame runs, so
 * the tests call RunFrames between a movement of the finger and the check that follows it.
 */
#include "controls/InputSystem.h"
#include "controls/StickAndButton.h"
#include "screens/SimulatedInput.h"
#include "screens/touch/ScreenButton.h"
#include "support/TestWindow.h"

namespace Orvanta {
REGISTER_COMPONENT(TestStick)
REGISTER_COMPONENT(StickAndButton)
namespace {

using TouchControls = TestWindow;

TEST_F(TouchControls, AButtonPressesItsKey) {
    const StickAndButton& screen = View::Create<StickAndButton>();
    SimulatedFinger finger;
    finger.Press(screen._jump);
    RunFrames(1);
    EXPECT_TRUE(PlayerInput().WasPressed("<Gamepad>/buttonSouth"));
    finger.Release();
    RunFrames(1);
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));

    finger.Press(screen._jump);
    RunFrames(1);
    // Hides the button under a resting finger, which gets no chance to lift from it.
    screen._jump.SetActive(false);
    RunFrames(1);
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"))
        << "hiding the button should release its key";
}

TEST_F(TouchControls, AStickFollowsTheFingerAndReturns) {
    TestStick& stick = *View::Create<StickAndButton>()._stick;
    const Widget knob(*stick.Object().Find("_knob"));
    const Vector2 middle{200, 280};
    std::string events;
    Vector2 value;
    stick.PointerDown.Add([&] { events += "down "; });
    stick.PointerUp.Add([&] { events += "up "; });
    stick.ValueUpdated.Add([&](Vector2 now) { value = now; });
    // The value is the last one that the stick has reported. It therefore returns to zero after
    // the release only if the stick reports that too.
    const auto valueAfterAFrame = [&] {
        RunFrames(1);
        return value;
    };

    SimulatedFinger finger;
    finger.Press(middle);
    EXPECT_EQ(valueAfterAFrame(), Vector2());
    finger.MoveTo(middle + Vector2{0, 40});
    EXPECT_EQ(valueAfterAFrame(), Vector2(0, 0.5f));
    EXPECT_EQ(knob.Middle(), middle + Vector2(0, 40));
    // The pull of 500 points is cut to the knob's reach of 80 points, so the value stays at -1.
    finger.MoveTo(middle + Vector2{-500, 0});
    EXPECT_EQ(valueAfterAFrame(), Vector2(-1, 0));
    EXPECT_EQ(knob.Middle(), middle + Vector2(-80, 0));
    finger.Release();
    EXPECT_EQ(valueAfterAFrame(), Vector2());
    EXPECT_EQ(knob.Middle(), middle);
    EXPECT_EQ(events, "down up ");
}

}  // namespace
}  // namespace Orvanta
