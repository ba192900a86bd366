#pragma once

#include <chrono>

namespace Orvanta {

// Limits a loop to 60 iterations per second.
class Pace {
public:
    void Wait();  // until the next iteration is due

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _next = Clock::now();
};

// Runs frames of the current game instance in real time until AskToEnd is called or the process gets a signal
// to end.
void RunUntilAskedToEnd(int framesASecond = 60);

// Makes the program end after the current frame.
void AskToEnd();
bool IsAskedToEnd();

// Makes the program call AskToEnd on Ctrl+C, when its terminal is closed and when the desktop session ends. A
// second Ctrl+C ends it at once, even if it hangs.
void EndInGoodOrderOnSignals();

}  // namespace Orvanta
