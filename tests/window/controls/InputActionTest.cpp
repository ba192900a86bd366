/*
 * Drives a set of actions with a simulated device and compares the names of those that started or
 * were cancelled. RunInput() presses and releases controls, runs frames of the input system and
 * returns what the handlers wrote into the shared string. The bindings overlap on purpose: R and Z
 * serve an action alone and another one as part of a shortcut, so the tests can see which of them
 * wins.
 */
#include "controls/InputAction.h"

#include <gtest/gtest.h>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "core/GameInstance.h"
#include "core/Text.h"

namespace Orvanta {
namespace {

// The actions register with the map through the `this` they are given, and Actions() lists them.
struct RunnerActions final : InputActionMap {
    RunnerActions() : InputActionMap("Player") {}

    InputAction Move{this, "Move",
        {Directions{.Up = {"<Keyboard>/w", "<Keyboard>/upArrow"},
             .Down = {"<Keyboard>/s", "<Keyboard>/downArrow"},
             .Left = {"<Keyboard>/a", "<Keyboard>/leftArrow"},
             .Right = {"<Keyboard>/d", "<Keyboard>/rightArrow"}},
            "<Gamepad>/leftStick", "<Gamepad>/dpad"}};
    InputAction Jump{this, "Jump", {"<Keyboard>/space", "<Gamepad>/buttonSouth"}};
    InputAction Item{this, "Item", {"<Keyboard>/z", "<Keyboard>/comma"}};
    InputAction Restart{this, "Restart", {"<Keyboard>/r", "<Gamepad>/start"}};
    // On the keyboard the two keys count in either order. For the shoulder buttons the same is
    // reached with two shortcuts, one for each order.
    InputAction Retry{this, "Retry",
        {Shortcut{"<Keyboard>/leftShift", "<Keyboard>/r", PressOrder::Any},
            Shortcut{"<Gamepad>/leftShoulder", "<Gamepad>/rightShoulder"},
            Shortcut{"<Gamepad>/rightShoulder", "<Gamepad>/leftShoulder"}}};
    // Has no binding, to test the empty label.
    InputAction Ready{this, "Ready"};
    // Without a PressOrder, Ctrl has to be down before Z.
    InputAction Undo{this, "Undo", {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/z"}}};
};

class InputActions : public testing::Test {
protected:
    GameInstance instance;
    // Members are created in this order and destroyed in reverse, so the instance is in scope for
    // the whole life of the actions and the device.
    GameInstance::Scope scope{instance};
    RunnerActions actions;
    InputDevice device;
    std::string events;

    InputActions() {
        // The recorders are added before the map is enabled, so that no event is missed.
        RecordEvents(actions);
        actions.Enable();
    }

    // Handlers for all maps write into the same string, so the names don't tell which map an event
    // came from.
    void RecordEvents(RunnerActions& from) {
        for (InputAction* action : from.Actions()) {
            action->Started.Add(
                [this](const InputContext& context) { events += context.Action.Name() + " "; });
            action->Canceled.Add(
                [this](const InputContext& context) { events += "-" + context.Action.Name() + " "; });
        }
    }

    // Presses keys, as in "+Keyboard>/a", and releases them, as in "-Keyboard>/a". Runs a frame at each "|"
    // and at the end. Returns the names of the actions that started and, after a "-", of those that were
    // cancelled.
    std::string RunInput(std::string_view keys) {
        // Events from before the call are dropped, so the result covers this input alone.
        events.clear();
        for (const std::string& key : Split(keys, " ")) {
            if (key == "|") {
                PlayerInput().Update();
                continue;
            }
            // The sign stands where the path has its "<": "+Keyboard>/a" becomes "<Keyboard>/a".
            const Control control = Control::Find("<" + key.substr(1));
            EXPECT_TRUE(control) << key;
            if (key[0] == '+')
                device.Press(control);
            else
                device.Release(control);
        }
        PlayerInput().Update();
        return Trim(events);
    }
};

TEST_F(InputActions, FollowTheirBindings) {
    // All cases run on the same device, so each must release every key it presses, or the next one
    // would start with it held. In "R, Shift" the first frame starts Restart; Shift then completes
    // the shortcut, which cancels Restart before Retry starts. In "Z, Ctrl" the order is wrong for
    // Undo, so Item keeps the key until Z is released.
    const struct {
        const char *name, *keys, *events;
    } cases[] = {
        {"one key", "+Keyboard>/space | -Keyboard>/space", "Jump -Jump"},
        {"a tap between two frames", "+Keyboard>/space -Keyboard>/space", "Jump -Jump"},
        {"a second key for the same action", "+Keyboard>/z +Keyboard>/comma -Keyboard>/z | -Keyboard>/comma",
            "Item -Item"},
        {"an unbound key", "+Keyboard>/y -Keyboard>/y", ""},
        {"Shift, R: the shortcut takes the key",
            "+Keyboard>/leftShift +Keyboard>/r -Keyboard>/r -Keyboard>/leftShift", "Retry -Retry"},
        {"Shift is released first", "+Keyboard>/leftShift +Keyboard>/r -Keyboard>/leftShift | -Keyboard>/r",
            "Retry -Retry"},
        {"R, Shift", "+Keyboard>/r | +Keyboard>/leftShift -Keyboard>/leftShift -Keyboard>/r",
            "Restart -Restart Retry -Retry"},
        {"R after the shortcut",
            "+Keyboard>/leftShift +Keyboard>/r -Keyboard>/r -Keyboard>/leftShift "
            "+Keyboard>/r -Keyboard>/r",
            "Retry -Retry Restart -Restart"},
        {"both shoulders",
            "+Gamepad>/rightShoulder | +Gamepad>/leftShoulder -Gamepad>/rightShoulder "
            "+Gamepad>/rightShoulder -Gamepad>/leftShoulder -Gamepad>/rightShoulder",
            "Retry -Retry Retry -Retry"},
        {"Ctrl, Z",
            "+Keyboard>/leftCtrl +Keyboard>/z -Keyboard>/z +Keyboard>/z -Keyboard>/z -Keyboard>/leftCtrl",
            "Undo -Undo Undo -Undo"},
        {"Z, Ctrl is no shortcut", "+Keyboard>/z +Keyboard>/leftCtrl -Keyboard>/leftCtrl -Keyboard>/z",
            "Item -Item"},
    };
    for (const auto& c : cases) EXPECT_EQ(RunInput(c.keys), c.events) << c.name;
}

TEST_F(InputActions, CombineKeysToADirection) {
    std::vector<Vector2> performed;
    actions.Move.Performed.Add([&](const InputContext& context) { performed.push_back(context.Value); });
    // Returns the value after the last frame of the input.
    const auto move = [&](std::string_view keys) {
        RunInput(keys);
        return actions.Move.Value();
    };
    EXPECT_EQ(move("+Keyboard>/d"), Vector2(1, 0));
    // Right and up give (1, 1), which is shortened to 1 / sqrt(2) = 0.7071 on both axes.
    EXPECT_NEAR(move("+Keyboard>/upArrow").x, 0.7071f, 0.0001f) << "diagonal directions should have length 1";
    EXPECT_EQ(move("+Keyboard>/a"), Vector2(0, 1)) << "left and right should cancel each other out";
    device.Push("<Gamepad>/leftStick", {-0.3f, 0.2f});
    EXPECT_EQ(move("|"), Vector2(0, 1)) << "keys should override the stick";
    // The stick has been held since the push, so its value shows as soon as the last key is up.
    EXPECT_EQ(move("-Keyboard>/a -Keyboard>/d -Keyboard>/upArrow"), Vector2(-0.3f, 0.2f));
    EXPECT_TRUE(actions.Move.IsPressed());
    // The cancellation must come in the frame after this, because RunInput() clears the events
    // first.
    device.ReleaseAll();
    EXPECT_EQ(move("|"), Vector2());
    EXPECT_FALSE(actions.Move.IsPressed());
    // There are four different directions: right, diagonal, up and the stick's. Frames in between
    // may add more calls.
    EXPECT_GE(performed.size(), 4u);
    EXPECT_EQ(events, "-Move ");
}

TEST_F(InputActions, KnowWhetherTheyWerePressedOrReleased) {
    // Both changes fall into one frame, so the action was pressed and released although it isn't
    // held at the end.
    RunInput("+Keyboard>/space -Keyboard>/space");
    EXPECT_TRUE(actions.Jump.WasPressed() && actions.Jump.WasReleased());
    EXPECT_FALSE(actions.Jump.IsPressed());
    RunInput("+Keyboard>/space");
    EXPECT_TRUE(actions.Jump.WasPressed() && actions.Jump.IsPressed());
    EXPECT_TRUE(PlayerInput().WasPressed("<Keyboard>/space"));
    // Runs two frames without new input: the press is over as an event, but the key is still held.
    RunInput("|");
    EXPECT_FALSE(actions.Jump.WasPressed());
    EXPECT_TRUE(actions.Jump.IsPressed());
}

TEST_F(InputActions, AreEnabledMapByMap) {
    // A second map with the same bindings, which stays silent until it is enabled.
    RunnerActions editor;
    RecordEvents(editor);
    EXPECT_EQ(RunInput("+Keyboard>/space +Keyboard>/d"), "Jump Move");
    editor.Enable();
    EXPECT_EQ(RunInput("|"), "Move")
        << "a held direction should count at once, a held button only when pressed again";
    events.clear();
    actions.Disable();
    // Read without another frame, because Disable() has to cancel held actions at once.
    EXPECT_EQ(events, "-Move -Jump ");
    // The editor's map alone answers now: it needed a new press for Jump.
    EXPECT_EQ(RunInput("-Keyboard>/space +Keyboard>/space"), "Jump");
    EXPECT_TRUE(editor.Jump.IsPressed());
    EXPECT_FALSE(actions.Jump.IsPressed());

    // The mask leaves the gamepad's bindings, so the actions held by Space and D are cancelled in
    // the next frame, though the keys stay down.
    editor.Mask = [](const InputBinding& binding) { return binding.Device() == InputDeviceKind::Gamepad; };
    EXPECT_EQ(RunInput("|"), "-Move -Jump");
    EXPECT_EQ(RunInput("+Gamepad>/buttonSouth"), "Jump");
}

TEST_F(InputActions, CanBeDisabledInAHandler) {
    // Held by a pointer so that the handler can destroy the whole map while the input is being
    // handed out. It has no recorder, so the events come from `actions` alone.
    auto otherActions = std::make_unique<RunnerActions>();
    otherActions->Enable();
    // Added after the recorder, which therefore notes "Jump" before this handler disables the map
    // and causes "-Jump".
    actions.Jump.Started.Add([&](const InputContext&) {
        actions.Disable();
        otherActions = nullptr;
    });
    EXPECT_EQ(RunInput("+Keyboard>/space"), "Jump -Jump");
    EXPECT_EQ(RunInput("-Keyboard>/space +Keyboard>/space"), "");
}

TEST_F(InputActions, NameTheirKeys) {
    EXPECT_EQ(actions.Jump.Label(InputDeviceKind::Keyboard), "Space");
    EXPECT_EQ(actions.Jump.Label(InputDeviceKind::Gamepad), "A");
    EXPECT_EQ(actions.Retry.Label(InputDeviceKind::Keyboard), "Left Shift + R");
    // The label takes the first key of each direction, in the order up, left, down, right, and
    // leaves out the arrow keys.
    EXPECT_EQ(actions.Move.Label(InputDeviceKind::Keyboard), "W A S D");
    EXPECT_EQ(actions.Ready.Label(InputDeviceKind::Keyboard), "");
}

}  // namespace
}  // namespace Orvanta
