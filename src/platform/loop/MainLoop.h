#pragma once

#include <chrono>

namespace Orvanta {

// Limits a loop to 60 iterations per second.
class FrameLimiter {
public:
    void Wait();  // waits until the next iteration is due

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _nextIteration = Clock::now();
};

// Runs frames of the current game instance in real time until RequestQuit is called or a signal makes the
// program quit.
void RunUntilQuit(int framesPerSecond = 60);

// Makes the program quit after the current frame.
void RequestQuit();
bool IsQuitRequested();

// Makes the program call RequestQuit on Ctrl+C, when its terminal is closed (unless it was started with
// nohup) and when the desktop session ends. A second Ctrl+C ends it at once, even if it hangs.
void QuitOnSignals();

}  // namespace Orvanta
