/*
 * Checks in a simulated window that a button on the screen works as a gamepad button and that a
 * touch stick reports how far a finger has pulled it. Each test creates the screen, moves a
 * simulated finger and runs a frame before it looks at the result, so that the touch has been
 * handled by then.
 */
#include "controls/InputSystem.h"
#include "controls/Thumbs.h"
#include "screens/SimulatedInput.h"
#include "screens/touch/ScreenButton.h"
#include "support/TestWindow.h"

namespace Orvanta {
REGISTER_COMPONENT(ThumbStick)
REGISTER_COMPONENT(Thumbs)
namespace {

using ScreenControls = TestWindow;

TEST_F(ScreenControls, AButtonPressesItsKey) {
    const Thumbs& thumbs = View::Create<Thumbs>();
    SimulatedFinger finger;
    finger.Press(thumbs._jump);
    RunFrames(1);
    EXPECT_TRUE(PlayerInput().WasPressed("<Gamepad>/buttonSouth"));
    finger.Release();
    RunFrames(1);
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));

    finger.Press(thumbs._jump);
    RunFrames(1);
    // The finger is still down here, so the key can't have been released by lifting it.
    thumbs._jump.SetActive(false);
    RunFrames(1);
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"))
        << "hiding the button should release its key";
}

TEST_F(ScreenControls, AStickFollowsTheFingerAndReturns) {
    ThumbStick& stick = *View::Create<Thumbs>()._stick;
    const Widget knob(*stick.Object().Find("_knob"));
    const Vector2 home{200, 280};
    std::string events;
    Vector2 value;
    stick.PointerDown.Add([&] { events += "down "; });
    stick.PointerUp.Add([&] { events += "up "; });
    stick.ValueUpdated.Add([&](Vector2 now) { value = now; });
    const auto valueAfterAFrame = [&] {
        RunFrames(1);
        return value;
    };

    SimulatedFinger finger;
    finger.Press(home);
    EXPECT_EQ(valueAfterAFrame(), Vector2());
    finger.MoveTo(home + Vector2{0, 40});
    EXPECT_EQ(valueAfterAFrame(), Vector2(0, 0.5f));
    EXPECT_EQ(knob.Middle(), home + Vector2(0, 40));
    // The knob goes at most 80 points from home: 40 points up gave 40 / 80 = 0.5, and 500 points
    // to the left are cut to 80, which gives -1.
    finger.MoveTo(home + Vector2{-500, 0});
    EXPECT_EQ(valueAfterAFrame(), Vector2(-1, 0));
    EXPECT_EQ(knob.Middle(), home + Vector2(-80, 0));
    finger.Release();
    EXPECT_EQ(valueAfterAFrame(), Vector2());
    EXPECT_EQ(knob.Middle(), home);
    EXPECT_EQ(events, "down up ");
}

}  // namespace
}  // namespace Orvanta
