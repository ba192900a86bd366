/*
 * Checks how the game's controls become the GameplayInput that a runner receives. TestControls
 * stands for the device, and a ControlledTrack plugs it in and gives up the test's own input, so
 * that InputController supplies it. Buttons arrive as the number of the tick in which they were
 * pressed, so the tests compare this number with the current tick to see whether a press is new,
 * old or ignored.
 */
#include "simulation/input/InputController.h"

#include "interfaces/Controls.h"
#include "simulation/Track.h"

namespace Orvanta {
namespace {

using Action = GameplayInput::GameplayAction;

struct TestControls final : ControlInterface {
    OVInputType Type = OVInputType::JOYSTICK;
    Vector2 Keys, Stick;
    bool Wire = false;

    OVInputType CurrentInputType() override { return Type; }
    Vector2 Move() override { return Keys; }
    Vector2 ScreenStick() override { return Stick; }
    bool IsWireHeld() override { return Wire; }
};

// A runner whose input comes from the game's controls, and not directly from the test.
struct ControlledTrack : Track {
    TestControls controls;

    ControlledTrack() {
        AddGround({-100, -1}, {100, 0});
        SpawnRunner({0, 0});
        UseGameControls();
        // There are no clients, so the host's controls are those of the runner's player.
        OnHost([&] { Controls.Plug(controls); });
    }
    GameplayInput NextInput() {
        RunTicks();
        return Hero().Inputs;
    }
    // Runs a tick and returns how many ticks ago the button was pressed.
    int TicksSince(int32_t GameplayInput::*press) {
        // The tick must run before the host's tick is read. A result of 0 then means that the
        // button was pressed in the tick that just ran, and 1 that it was in the one before.
        const int pressed = NextInput().*press;
        return OnHost([&] { return Session().Host().Tick(); }) - pressed;
    }
    void StartAction(Action action) {
        OnHost([&] { InputController::Local->Get()->OnActionStarted(action); });
    }
};

TEST(InputController, ReadsDirections) {
    using enum OVInputType;
    // The order matters, because the cases share one track: the last case expects the -1 that the
    // key set in the case before it. The sticks also show that a slanted one keeps its x as it is
    // (0.866), while a steep one gives 0 instead of 0.342.
    const struct {
        const char* what;
        OVInputType type;
        Vector2 stick, keys;
        float x;
    } cases[] = {
        {"keys", DIRECTION_BUTTONS, {}, {-1, 0}, -1},
        {"a stick 30 degrees down", JOYSTICK, {0.866f, -0.5f}, {}, 0.866f},
        {"a stick 70 degrees down", JOYSTICK, {0.342f, -0.94f}, {}, 0},
        {"a stick and keys: the stick counts", JOYSTICK, {1, 0}, {-1, 0}, 1},
        {"a key turns a runner who runs by himself", SIX_BUTTONS, {}, {-1, 0}, -1},
        {"without a key he keeps his direction", SIX_BUTTONS, {}, {}, -1},
    };
    ControlledTrack track;
    for (const auto& c : cases) {
        track.controls.Type = c.type;
        track.controls.Stick = c.stick;
        track.controls.Keys = c.keys;
        EXPECT_NEAR(track.NextInput().MoveDirection.x, c.x, 0.001f) << c.what;
    }
}

TEST(InputController, KeepsAPressForTheNextTick) {
    ControlledTrack track;
    track.NextInput();
    track.StartAction(Action::UseItem);
    track.StartAction(Action::UseItem);
    EXPECT_EQ(track.TicksSince(&GameplayInput::UseItem), 0);
    // The same press is now one tick old. A 0 would mean that the second call of StartAction had
    // been saved up as another press.
    EXPECT_EQ(track.TicksSince(&GameplayInput::UseItem), 1);

    track.Hero().Controllable = false;
    track.StartAction(Action::UseSkill);  // ignored
    track.Hero().Controllable = true;
    // Had the press been kept until the runner was controllable again, this would be 0.
    EXPECT_GT(track.TicksSince(&GameplayInput::UseSkill), 2);

    track.controls.Wire = true;
    // As long as the wire isn't held, its release is renewed at each tick. Holding it stops this,
    // so the last release grows older, 1 and then 2 ticks, until letting go makes it 0 again.
    EXPECT_EQ(track.TicksSince(&GameplayInput::ReleaseWire), 1);
    EXPECT_EQ(track.TicksSince(&GameplayInput::ReleaseWire), 2);
    track.controls.Wire = false;
    EXPECT_EQ(track.TicksSince(&GameplayInput::ReleaseWire), 0);
}

TEST(InputController, JumpsOnceForEachSwipeUp) {
    ControlledTrack track;
    track.controls.Type = OVInputType::TOUCH;
    track.controls.Stick = {0, 1};
    EXPECT_EQ(track.TicksSince(&GameplayInput::Jump), 0);
    EXPECT_EQ(track.TicksSince(&GameplayInput::Jump), 1);
    // The stick has to return to the centre before another swipe counts.
    track.controls.Stick = {};
    track.NextInput();
    track.controls.Stick = {0, 1};
    EXPECT_EQ(track.TicksSince(&GameplayInput::Jump), 0);
}

}  // namespace
}  // namespace Orvanta
