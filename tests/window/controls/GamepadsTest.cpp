/*
 * Feeds SDL's virtual joysticks into the input system and checks what it reads, which device it
 * takes to be in use, and where it sends rumbles. The input system must be opened before a pad is
 * attached, and SDL takes up values set on a virtual pad at its next update, not at the call. So
 * the tests run PlayerInput().Update() after a change and before they look at the result.
 */
#include "controls/Gamepads.h"

#include <gtest/gtest.h>

#include <csignal>

#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/GameInstance.h"

namespace Orvanta {
namespace {

TEST(Gamepads, AreReadWhileTheyArePluggedIn) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // The default handler is put in place first, so that a handler installed by Open() can be told
    // from it.
    const auto previousHandler = std::signal(SIGINT, SIG_DFL);
    PlayerInput().Open();
    // signal() returns the handler it replaces, so this line checks what Open() left and restores
    // the earlier one at once.
    EXPECT_EQ(std::signal(SIGINT, previousHandler), SIG_DFL) << "Ctrl+C should still end the game";

    const int index = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(index, 0) << SDL_GetError();
    // The test needs a handle of its own to set buttons and axes.
    SDL_Joystick* pad = SDL_JoystickOpen(index);
    PlayerInput().Update();

    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT, SDL_PRESSED);
    // 2000 of 32767 is a deflection of about 0.06.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, 2000);
    // SDL's y axis points down, so the lowest value means up and is expected as +1.
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTY, -32768);
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_TRUE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));
    EXPECT_EQ(PlayerInput().Value("<Gamepad>/dpad"), Vector2(-1, 0));
    EXPECT_EQ(PlayerInput().Value("<Gamepad>/leftStick"), Vector2())
        << "small deviations of a stick should be ignored";
    EXPECT_EQ(PlayerInput().Value("<Gamepad>/rightStick"), Vector2(0, 1));

    Post(FocusEvent{false});
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"))
        << "without the focus, gamepads should be ignored";
    Post(FocusEvent{true});
    // The button was held all the time without the focus, so it is released and pressed anew to
    // get a fresh press.
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_RELEASED);
    PlayerInput().Update();
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_TRUE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));

    // Button A is still held when the pad goes, and must not stay pressed without it.
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));
}

TEST(Gamepads, AreInUseOnceAStickOrTriggerMoves) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    PlayerInput().Open();
    const int index = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(index, 0) << SDL_GetError();
    SDL_Joystick* pad = SDL_JoystickOpen(index);
    PlayerInput().Update();
    for (const int axis :
        {SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_TRIGGERLEFT}) {
        // Going back to the mouse makes each axis prove by itself that it switches the device. The
        // check before the axis moves shows that a resting one doesn't.
        PlayerInput().DeviceInUse = InputDeviceKind::Mouse;
        PlayerInput().Update();
        EXPECT_EQ(PlayerInput().DeviceInUse, InputDeviceKind::Mouse) << axis;
        SDL_JoystickSetVirtualAxis(pad, axis, SDL_JOYSTICK_AXIS_MAX);
        PlayerInput().Update();
        EXPECT_EQ(PlayerInput().DeviceInUse, InputDeviceKind::Gamepad) << axis;
        // The axis returns to rest, or it could switch the device in the next round.
        SDL_JoystickSetVirtualAxis(pad, axis, 0);
        PlayerInput().Update();
    }
    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    PlayerInput().Update();
}

struct LossListener final : Listener<GamepadLostEvent> {
    LossListener() { StartListening(); }
    void OnEvent(const GamepadLostEvent&) override { IsNotified = true; }
    bool IsNotified = false;
};

// Two gamepads are connected, and only the second one is used.
TEST(Gamepads, OnlyTheUsedOneRumblesAndIsReportedAsLost) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    PlayerInput().Open();
    // SDL keeps pointers to these vectors as user data, so they must outlast the pads.
    std::vector<double> rumbles[2];
    std::vector<SDL_Joystick*> pads;
    for (auto& strengths : rumbles) {
        SDL_VirtualJoystickDesc pad{};
        pad.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
        pad.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
        pad.naxes = SDL_CONTROLLER_AXIS_MAX;
        pad.nbuttons = SDL_CONTROLLER_BUTTON_MAX;
        pad.userdata = &strengths;
        // SDL wants a plain function pointer, so the lambda can't capture and gets its vector
        // through the user data.
        pad.Rumble = [](void* userData, Uint16 heavy, Uint16 light) {
            // Scales 0 to 0xFFFF to 0 to 1 and rounds to tenths: 58981 becomes 0.9.
            for (const Uint16 motor : {heavy, light})
                static_cast<std::vector<double>*>(userData)->push_back(std::round(motor * 10. / 0xFFFF) / 10);
            return 0;
        };
        pads.push_back(SDL_JoystickOpen(SDL_JoystickAttachVirtualEx(&pad)));
        ASSERT_TRUE(pads.back()) << SDL_GetError();
    }
    PlayerInput().Update();
    // The press makes the second pad the one in use, which is where the rumbles must go.
    SDL_JoystickSetVirtualButton(pads[1], SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    PlayerInput().Update();
    PlayerInput().Vibrate({0.9f, 0.5});  // the player's runner dies
    PlayerInput().Vibrate({0.3f, 0.2});  // a weaker rumble doesn't replace a stronger one
    // By now the first rumble is over and no longer holds back weaker ones.
    Time().Advance(0.6);
    PlayerInput().Vibrate({.Strength = 0.8f, .Frequency = 0.25f});  // mostly the heavy motor
    PlayerInput().Vibrate({0.3f, 0.2});
    Time().Advance(0.1);
    PlayerInput().Vibrate({.Strength = 0.6f, .Frequency = 1, .Loop = true});
    PlayerInput().Vibrate({0.3f, 0.2});
    EXPECT_EQ(rumbles[0], std::vector<double>());
    // Four of the six calls reach the motors, with two entries each. The last pair shows that a
    // looping rumble of 0.6 gives way to one of 0.3.
    EXPECT_EQ(rumbles[1], (std::vector{0.9, 0.9, 0.8, 0.4, 0., 0.6, 0.3, 0.3}))
        << "each vibration should set the heavy motor, then the light one";

    const LossListener loss;
    // The unused pad goes first, and the check at the start of the second round covers its
    // removal.
    for (SDL_Joystick* pad : pads) {
        EXPECT_FALSE(loss.IsNotified) << "the loss of an unused gamepad shouldn't be reported";
        // Device indices shift when a pad is removed, while the instance ID stays. It is read
        // before the handle is closed and then used to find the current index.
        const SDL_JoystickID id = SDL_JoystickInstanceID(pad);
        SDL_JoystickClose(pad);
        for (int index = 0; index < SDL_NumJoysticks(); ++index)
            if (SDL_JoystickGetDeviceInstanceID(index) == id) SDL_JoystickDetachVirtual(index);
        PlayerInput().Update();
    }
    EXPECT_TRUE(loss.IsNotified);
    EXPECT_EQ(PlayerInput().DeviceInUse, InputDeviceKind::Keyboard);
}

}  // namespace
}  // namespace Orvanta
