#include "loop/Pace.h"

#include <csignal>
#include <thread>

#include "loop/Frame.h"

namespace Orvanta {

namespace {
volatile std::sig_atomic_t askedToEnd = 0;
}

void AskToEnd() {
    askedToEnd = 1;
}
bool IsAskedToEnd() {
    return askedToEnd;
}

void EndInGoodOrderOnSignals() {
    struct sigaction ask {};
    ask.sa_handler = [](int) { AskToEnd(); };
    ask.sa_flags = SA_RESETHAND | SA_RESTART;
    for (const int signal : {SIGINT, SIGTERM}) sigaction(signal, &ask, nullptr);
    struct sigaction before {};
    sigaction(SIGHUP, nullptr, &before);
    if (before.sa_handler == SIG_IGN) return;  // nohup
    ask.sa_flags = SA_RESTART;                 // the shell and the system each send one
    sigaction(SIGHUP, &ask, nullptr);
}

void Pace::Wait() {
    constexpr auto length = std::chrono::nanoseconds(1'000'000'000 / 60);
    std::this_thread::sleep_until(_next);
    const auto now = Clock::now();
    const bool hasStalled = now - _next > length;  // go on from here then, instead of racing
    _next = (hasStalled ? now : _next) + length;
}

void RunUntilAskedToEnd(int framesASecond) {
    using Clock = std::chrono::steady_clock;
    const auto frameLength = std::chrono::nanoseconds(1'000'000'000 / framesASecond);

    EndInGoodOrderOnSignals();
    for (auto next = Clock::now(); !askedToEnd;) {
        std::this_thread::sleep_until(next);
        // Whole ones, however late the machine wakes, so that each has as many ticks. A stall makes a long one.
        const auto frames = 1 + (Clock::now() - next) / frameLength;
        RunFrame(double(frames) / framesASecond);
        next += frames * frameLength;
    }
}

}  // namespace Orvanta
