#include "data/localization/TimeUtils.h"

#include <ctime>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta::TimeUtils {

namespace {

struct Parts {
    int64_t Days, Hours, Minutes, Seconds, Milliseconds;
};

// Returns false for 0 and for impossible durations, which other devices could send.
bool IsTime(double seconds) {
    constexpr double tenThousandYears = 3.2e11;
    return seconds > 0 && seconds < tenThousandYears;
}

Parts PartsOf(double seconds) {
    // Rounds to milliseconds, because 65.042 s is stored as slightly less and must still be shown as 42 ms.
    const int64_t all = IsTime(seconds) ? std::llround(seconds * 1000) : 0;
    return {all / 86'400'000, all / 3'600'000 % 24, all / 60'000 % 60, all / 1000 % 60, all % 1000};
}

std::string Count(std::string_view unitKey, int64_t count) {
    return Format(LocalizationManager::Get(unitKey), count);
}
std::string Unless0(std::string_view unitKey, int64_t count) {
    return count > 0 ? Count(unitKey, count) + " " : "";
}

}  // namespace

std::string TimeToStringDHM(double seconds) {
    const Parts time = PartsOf(seconds);
    return Format("{0} {1} {2}", Count("time_days", time.Days), Count("time_hours", time.Hours),
        Count("time_minutes", time.Minutes));
}

std::string TimeToStringDHMHideZero(double seconds) {
    const Parts time = PartsOf(seconds);
    return Unless0("time_days", time.Days) + Unless0("time_hours", time.Hours) +
           Count("time_minutes", time.Minutes);
}

std::string TimeToStringHMSHideZero(double seconds) {
    const Parts time = PartsOf(seconds);
    return Unless0("time_hours", time.Hours) + Unless0("time_minutes", time.Minutes) +
           Count("time_seconds", time.Seconds);
}

std::string TimeToStringScore(double seconds) {
    if (!IsTime(seconds)) return "--:--.---";
    const Parts time = PartsOf(seconds);
    return Format("{0:D2}:{1:D2}.{2:D3}", time.Minutes, time.Seconds, time.Milliseconds);
}

std::string DateToString(DateTime moment, const char* format) {
    const std::time_t seconds = moment.UnixSeconds();
    std::tm parts;
    gmtime_r(&seconds, &parts);
    char text[64];
    return {text, std::strftime(text, sizeof text, format, &parts)};
}

}  // namespace Orvanta::TimeUtils
