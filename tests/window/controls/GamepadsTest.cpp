#include "controls/Gamepads.h"

#include <gtest/gtest.h>

#include <csignal>

#include "controls/InputSystem.h"
#include "core/Peer.h"

namespace Orvanta {
namespace {

TEST(Gamepads, AreReadWhileTheyArePluggedIn) {
    Peer peer;
    const Peer::Scope scope(peer);
    const auto ownInterrupt = std::signal(SIGINT, SIG_DFL);
    PlayerInput().Open();
    EXPECT_EQ(std::signal(SIGINT, ownInterrupt), SIG_DFL) << "Ctrl+C still ends the game";

    const int index = SDL_JoystickAttachVirtual(
        SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
    ASSERT_GE(index, 0) << SDL_GetError();
    SDL_Joystick* pad = SDL_JoystickOpen(index);
    PlayerInput().Update();

    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT, SDL_PRESSED);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_LEFTX, 2000);
    SDL_JoystickSetVirtualAxis(pad, SDL_CONTROLLER_AXIS_RIGHTY, -32768);
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_TRUE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));
    EXPECT_EQ(PlayerInput().Value("<Gamepad>/dpad"), Vector2(-1, 0));
    EXPECT_EQ(PlayerInput().Value("<Gamepad>/leftStick"), Vector2())
        << "it only rests a little off the middle";
    EXPECT_EQ(PlayerInput().Value("<Gamepad>/rightStick"), Vector2(0, 1));

    Post(FocusNotice{false});
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth")) << "the player is in another window";
    Post(FocusNotice{true});
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_RELEASED);
    PlayerInput().Update();
    SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_A, SDL_PRESSED);
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_TRUE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));

    SDL_JoystickClose(pad);
    SDL_JoystickDetachVirtual(index);
    PlayerInput().Update();
    PlayerInput().Update();
    EXPECT_FALSE(PlayerInput().IsPressed("<Gamepad>/buttonSouth"));
}

}  // namespace
}  // namespace Orvanta
