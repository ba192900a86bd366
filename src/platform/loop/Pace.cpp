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
    if (before.sa_handler == SIG_IGN) return;  // the program was started with nohup
    ask.sa_flags = SA_RESTART;                 // the shell and the kernel may each send SIGHUP
    sigaction(SIGHUP, &ask, nullptr);
}

void Pace::Wait() {
    constexpr auto length = std::chrono::nanoseconds(1'000'000'000 / 60);
    std::this_thread::sleep_until(_next);
    const auto now = Clock::now();
    const bool hasStalled = now - _next > length;  // then don't catch up on the missed iterations
    _next = (hasStalled ? now : _next) + length;
}

void RunUntilAskedToEnd(int framesASecond) {
    using Clock = std::chrono::steady_clock;
    const auto frameLength = std::chrono::nanoseconds(1'000'000'000 / framesASecond);

    EndInGoodOrderOnSignals();
    for (auto next = Clock::now(); !askedToEnd;) {
        std::this_thread::sleep_until(next);
        // A whole number of frame lengths, however late the thread wakes up, so that all frames have the same
        // number of ticks. After a stall, one long frame covers the missed ones.
        const auto frames = 1 + (Clock::now() - next) / frameLength;
        RunFrame(double(frames) / framesASecond);
        next += frames * frameLength;
    }
}

}  // namespace Orvanta
