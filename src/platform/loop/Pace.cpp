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
}

void Pace::Wait() {
    constexpr auto length = std::chrono::nanoseconds(1'000'000'000 / 60);
    std::this_thread::sleep_until(_next);
    const auto now = Clock::now();
    const bool hasStalled = now - _next > length;  // go on from here then, instead of racing
    _next = (hasStalled ? now : _next) + length;
}

void RunUntilAskedToEnd() {
    using Clock = std::chrono::steady_clock;
    EndInGoodOrderOnSignals();
    auto last = Clock::now();
    for (Pace pace; !askedToEnd;) {
        pace.Wait();
        const auto now = Clock::now();
        RunFrame(std::chrono::duration<double>(now - last).count());
        last = now;
    }
}

}  // namespace Orvanta
