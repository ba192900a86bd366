#pragma once

#include <chrono>

namespace Orvanta {

// Holds a loop at 60 rounds a second, by real time.
class Pace {
public:
    void Wait();  // until the next round is due

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _next = Clock::now();
};

// Runs frames of the current peer by real time, until the process is asked to end.
void RunUntilAskedToEnd(int framesASecond = 60);

// The program ends when the running frame is over.
void AskToEnd();
bool IsAskedToEnd();

// So does Ctrl+C, a terminal that is closed, or the end of the desktop's session. The second Ctrl+C ends a game that hangs.
void EndInGoodOrderOnSignals();

}  // namespace Orvanta
