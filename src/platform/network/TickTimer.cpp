/*
 * Converts between seconds and absolute ticks of the current session, which is how deadlines are
 * stored. Without a runner, the current tick counts as 0.
 */
#include "network/TickTimer.h"

#include "network/NetworkRunner.h"

namespace Orvanta {

namespace {
int CurrentTick() {
    const NetworkRunner* runner = NetworkRunner::Current();
    return runner ? runner->Tick() : 0;
}
}  // namespace

int TicksIn(float seconds) {
    constexpr double roundingError = 1e-4;  // 0.1f * 60 is slightly more than 6, but must give 6 ticks
    return int(std::ceil(double(seconds) * NetworkRunner::TicksPerSecond - roundingError));
}

int AfterSeconds(float seconds) {
    return CurrentTick() + TicksIn(seconds);
}

float SecondsSince(int tick) {
    // The subtraction is done in 64 bits because the difference of two extreme 32-bit ticks would
    // overflow.
    return float(int64_t(CurrentTick()) - tick) / NetworkRunner::TicksPerSecond;
}

TickTimer TickTimer::FromSeconds(float seconds) {
    return FromTicks(TicksIn(seconds));
}
TickTimer TickTimer::FromTicks(int ticks) {
    return {CurrentTick() + ticks};
}
bool TickTimer::Expired() const {
    return Running() && CurrentTick() >= Target;
}

float TickTimer::RemainingSeconds() const {
    // A target 30 ticks ahead at 60 ticks per second gives -0.5, so 0.5 remains.
    return Running() ? std::max(0.f, -SecondsSince(Target)) : 0;
}

}  // namespace Orvanta
