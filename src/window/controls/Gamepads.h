#pragma once

#include <SDL.h>

#include <map>
#include <memory>

#include "controls/InputDevice.h"
#include "controls/Vibration.h"

namespace Orvanta {

// Reads all connected gamepads as if they were a single one. Only the gamepad that was used last vibrates.
class Gamepads {
public:
    Gamepads();
    ~Gamepads();

    // Reads the current input. If the window doesn't have the focus, all buttons and sticks count as
    // released.
    void Update(bool hasFocus);
    void Vibrate(const Vibration& vibration);

private:
    struct Gamepad {
        explicit Gamepad(SDL_GameController* controller) : Controller(controller, &SDL_GameControllerClose) {}

        std::unique_ptr<SDL_GameController, void (*)(SDL_GameController*)> Controller;
        InputDevice Device;
    };

    void HandleEvent(const SDL_Event& event, bool hasFocus);
    void Connect(int deviceIndex);
    void Disconnect(SDL_JoystickID id);
    void HandleButton(const SDL_ControllerButtonEvent& event);
    void ReadSticksAndTriggers(SDL_JoystickID id, Gamepad& gamepad);
    void SetLastUsed(SDL_JoystickID id);

    std::map<SDL_JoystickID, Gamepad> _gamepads;
    SDL_JoystickID _lastUsed = -1;
    float _currentStrength = 0;                // of the current vibration
    double _weakerVibrationsIgnoredUntil = 0;  // the time until which they don't replace the current one
};

}  // namespace Orvanta
