#pragma once

#include <SDL.h>

#include <map>
#include <memory>

#include "controls/InputDevice.h"
#include "controls/Vibration.h"

namespace Orvanta {

// Reads all connected gamepads, as if they were a single one. Only the one that was used last vibrates.
class Gamepads {
public:
    Gamepads();
    ~Gamepads();

    // Reads the current input. Without the window's focus, everything counts as released.
    void Update(bool forUs);
    void Shake(const Vibration& vibration);

private:
    struct Gamepad {
        explicit Gamepad(SDL_GameController* opened) : Opened(opened, &Close) {}
        static void Close(SDL_GameController* gamepad);

        std::unique_ptr<SDL_GameController, void (*)(SDL_GameController*)> Opened;
        InputDevice Device;
    };

    void Take(int gamepad);
    void Lose(int gamepad);

    std::map<int, Gamepad> _gamepads;  // by SDL_JoystickID
    int _held = -1;                    // the SDL_JoystickID of the gamepad that was used last
    // Weaker vibrations than _strength are ignored until the time _shakesUntil.
    float _strength = 0;
    double _shakesUntil = 0;
};

}  // namespace Orvanta
