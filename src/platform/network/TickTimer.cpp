#include "network/TickTimer.h"

#include "network/NetworkRunner.h"

namespace Orvanta {

namespace {
int Now() {
    const NetworkRunner* runner = NetworkRunner::Current();
    return runner ? runner->Tick() : 0;
}
}  // namespace

int TicksIn(float seconds) {
    // 0.1f * 60 is slightly more than 6, but must give 6 ticks.
    return int(std::ceil(double(seconds) * NetworkRunner::TicksPerSecond - 1e-4));
}

int AfterSeconds(float seconds) {
    return Now() + TicksIn(seconds);
}

float SecondsSince(int tick) {
    return float(int64_t(Now()) - tick) / NetworkRunner::TicksPerSecond;
}

TickTimer TickTimer::FromSeconds(float seconds) {
    return FromTicks(TicksIn(seconds));
}
TickTimer TickTimer::FromTicks(int ticks) {
    return {Now() + ticks};
}
bool TickTimer::Expired() const {
    return Running() && Now() >= Target;
}

float TickTimer::RemainingSeconds() const {
    return Running() ? std::max(0.f, -SecondsSince(Target)) : 0;
}

}  // namespace Orvanta
