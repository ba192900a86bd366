#include "loop/MainLoop.h"

#include <csignal>
#include <thread>

#include "loop/Frame.h"

namespace Orvanta {

namespace {

volatile std::sig_atomic_t isQuitRequested = 0;

std::chrono::nanoseconds FrameLength(int framesPerSecond) {
    return std::chrono::nanoseconds(std::chrono::seconds(1)) / framesPerSecond;
}

}  // namespace

void RequestQuit() {
    isQuitRequested = 1;
}
bool IsQuitRequested() {
    return isQuitRequested;
}

void QuitOnSignals() {
    struct sigaction quit {};
    quit.sa_handler = [](int) { RequestQuit(); };
    quit.sa_flags = SA_RESETHAND | SA_RESTART;  // SA_RESETHAND: a second signal ends the program at once
    for (const int signal : {SIGINT, SIGTERM}) sigaction(signal, &quit, nullptr);

    struct sigaction currentHangup {};
    sigaction(SIGHUP, nullptr, &currentHangup);
    const bool isStartedWithNohup = currentHangup.sa_handler == SIG_IGN;
    if (isStartedWithNohup) return;
    quit.sa_flags = SA_RESTART;  // no SA_RESETHAND: the shell and the kernel may each send SIGHUP
    sigaction(SIGHUP, &quit, nullptr);
}

void FrameLimiter::Wait() {
    const auto length = FrameLength(60);
    std::this_thread::sleep_until(_nextIteration);
    const auto now = Clock::now();
    const bool hasStalled = now - _nextIteration > length;
    if (hasStalled) _nextIteration = now;  // don't catch up on the missed iterations
    _nextIteration += length;
}

void RunUntilQuit(int framesPerSecond) {
    using Clock = std::chrono::steady_clock;
    const auto frameLength = FrameLength(framesPerSecond);

    QuitOnSignals();
    for (auto nextFrame = Clock::now(); !isQuitRequested;) {
        std::this_thread::sleep_until(nextFrame);
        // Each frame advances the game by exactly one frame length, even if the thread wakes up a little
        // late, so that all frames have the same number of ticks. Only after a stall, one longer frame covers
        // the missed ones.
        const auto missedFrames = (Clock::now() - nextFrame) / frameLength;
        const auto passedFrames = missedFrames + 1;
        RunFrame(double(passedFrames) / framesPerSecond);
        nextFrame += passedFrames * frameLength;
    }
}

}  // namespace Orvanta
