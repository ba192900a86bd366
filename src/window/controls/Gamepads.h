#pragma once

#include <map>
#include <memory>

#include "controls/InputDevice.h"

struct _SDL_GameController;

namespace Orvanta {

// All gamepads that are plugged in. They work as one.
class Gamepads {
public:
    Gamepads();
    ~Gamepads();

    void Update(bool forUs);  // or is the player in another window?
    void Rumble(float strength, double seconds);

private:
    struct Gamepad {
        explicit Gamepad(_SDL_GameController* opened) : Opened(opened, &Close) {}
        static void Close(_SDL_GameController* gamepad);

        std::unique_ptr<_SDL_GameController, void (*)(_SDL_GameController*)> Opened;
        InputDevice Device;
    };

    std::map<int, Gamepad> _gamepads;  // by the number that SDL gives it
};

}  // namespace Orvanta
