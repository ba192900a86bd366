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

// Plays the steps of a script with keys and mouse. Only its frames move a driven clock, so a script gives the same run each
// time. On any other they take as long as for a player, and what happens can depend on others.
class Actor {
public:
    Actor(GameWindow& window, std::string map);  // comes when the runner may run

    // "@12,-3 click:_btnConfirm 0.5 d+space". Keys and mouse stay down until the next step.
    void Play(const std::string& step);

private:
    // Goes from one place to the other while the step lasts, and lets go when it is no more.
    struct Mouse {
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
    std::optional<Run> _way;  // what is left of the recorded run
    InputDevice _keyboard;
    std::vector<std::string> _held;
    std::list<Mouse> _pointers;  // several fingers, too
};

}  // namespace Orvanta
