#pragma once

#include <list>
#include <optional>
#include <string>
#include <vector>

#include "Run.h"
#include "controls/InputDevice.h"
#include "loop/MainLoop.h"
#include "screens/SimulatedInput.h"

namespace Orvanta {

class GameWindow;

// Plays the steps of a script with simulated keys, mouse and fingers. With a driven clock, a script gives the
// same run each time. With the real clock, each step takes as long as it would for a player, and the result
// can depend on other programs.
class Actor {
public:
    // In a race, the constructor runs the game until the countdown has ended and the player can control the
    // runner.
    Actor(GameWindow& window, std::string map);

    // Plays a step such as "@12,-3 click:_btnConfirm 0.5 d+space". Its keys and mouse buttons stay down until
    // the next step.
    void Play(const std::string& step);

private:
    // A pointer that is down during a step, and moves from one position to the other in that time. Its
    // destructor releases it.
    struct Pointer {
        Vector2 From, To;
        bool Touches = false;
        SimulatedFinger Finger = Touches ? SimulatedFinger() : SimulatedFinger::Mouse();
    };

    void Click(const std::string& what);
    void Press(const std::string& places, bool touches = false);
    void Hold(const std::vector<std::string>& keys);
    void WaitFor(const std::string& item);
    void RunFrames(int frames);
    void FollowRecordedRun(int frames);

    GameWindow& _window;
    FrameLimiter _frameLimiter;
    std::chrono::steady_clock::time_point _lastFrame = std::chrono::steady_clock::now();
    std::string _map;
    std::optional<Run> _recordedRun;  // the part of the recorded run that hasn't been played yet
    InputDevice _keyboard;
    std::vector<std::string> _heldKeys;
    std::list<Pointer> _pointers;  // one for the mouse, or one for each finger
};

}  // namespace Orvanta
