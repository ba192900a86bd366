/*
 * Keeps a separate clock for each game instance, moved by Advance; elapsed and UTC time come from
 * the system until Drive ties them to Advance too.
 */
#include "core/Clock.h"

#include <chrono>
#include <ctime>

#include "core/GameInstance.h"

namespace Orvanta {

namespace {
const auto processStart = std::chrono::steady_clock::now();
PerGameInstance<Clock> clock;
}  // namespace

Clock& Time() {
    return *clock;
}

DateTime DateTime::ToLocal() const {
    const std::time_t seconds = UnixSeconds();
    std::tm local{};
    localtime_r(&seconds, &local);
    // Only the offset depends on whole seconds, so Ticks keeps its fraction; two hours east of UTC
    // adds 7200 * TicksPerSecond.
    return {Ticks + local.tm_gmtoff * TicksPerSecond};
}

void Clock::Drive(DateTime utcNow) {
    _driven = true;
    // Makes UtcNow return utcNow right after this call: with _unscaled at 5, zero lies 5 seconds
    // earlier.
    _utcAtZero = utcNow.AddSeconds(-_unscaled);
}

void Clock::Advance(double seconds) {
    ++_frame;
    _unscaled += seconds;
    _unscaledDelta = float(seconds);
    const double scaledSeconds = IsPaused ? 0 : seconds * Scale;
    _delta = float(scaledSeconds);
    _now += scaledSeconds;
}

double Clock::SinceStart() const {
    if (_driven) return _unscaled;
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - processStart).count();
}

DateTime Clock::UtcNow() const {
    if (_driven) return _utcAtZero.AddSeconds(_unscaled);
    using HundredNanoseconds = std::chrono::duration<int64_t, std::ratio<1, DateTime::TicksPerSecond>>;
    const auto sinceUnixEpoch = std::chrono::system_clock::now().time_since_epoch();
    return {DateTime::FromUnixSeconds(0).Ticks +
            std::chrono::duration_cast<HundredNanoseconds>(sinceUnixEpoch).count()};
}

}  // namespace Orvanta
