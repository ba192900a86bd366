#pragma once

#include <SDL.h>

#include <map>
#include <memory>

#include "controls/InputDevice.h"
#include "controls/Vibration.h"

namespace Orvanta {

// All gamepads that are plugged in. They work as one.
class Gamepads {
public:
    Gamepads();
    ~Gamepads();

    void Update(bool forUs);  // or is the player in another window?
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

    std::map<int, Gamepad> _gamepads;  // by the number that SDL gives it
    int _held = -1;                    // the one that was used last
    float _strength = 0;               // of the shaking that others may replace from then on
    double _shakesUntil = 0;
};

}  // namespace Orvanta
