#include "loop/Pace.h"

#include <chrono>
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

void RunUntilAskedToEnd() {
    using Clock = std::chrono::steady_clock;
    constexpr auto frameLength = std::chrono::nanoseconds(1'000'000'000 / 60);

    EndInGoodOrderOnSignals();
    auto last = Clock::now();
    for (auto next = last; !askedToEnd; next += frameLength) {
        std::this_thread::sleep_until(next);
        const auto now = Clock::now();
        RunFrame(std::chrono::duration<double>(now - last).count());
        last = now;
        if (now - next > frameLength) next = now;  // after a stall, go on from here instead of racing
    }
}

}  // namespace Orvanta
