/*
 * Turns durations and dates into texts. Durations go through SplitTime, which rounds once and
 * splits the result into units; the functions then differ in which units they show and whether
 * they hide zeros. Unit texts come from LocalizationManager, so they follow the selected language.
 */
#include "data/localization/TimeUtils.h"

#include <ctime>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta::TimeUtils {

namespace {

struct TimeParts {
    int64_t Days, Hours, Minutes, Seconds, Milliseconds;
};

// Returns false for 0. Also returns false for impossible durations, such as negative ones, because other
// devices could send them.
bool IsPositiveDuration(double seconds) {
    // A year has about 3.16e7 seconds, so this is slightly more than 10,000 years. In milliseconds
    // it is 3.2e14, which fits into int64_t. NaN fails both comparisons below and counts as
    // impossible too.
    constexpr double tenThousandYears = 3.2e11;
    return seconds > 0 && seconds < tenThousandYears;
}

TimeParts SplitTime(double seconds) {
    // Rounds to milliseconds, because 65.042 s is stored as slightly less and must still be shown as 42 ms.
    const int64_t milliseconds = IsPositiveDuration(seconds) ? std::llround(seconds * 1000) : 0;
    constexpr int64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
    // Each remainder removes the larger units before the division. For 65.042 s, 65042 % hour /
    // minute is 1, 65042 % minute / second is 5, and 65042 % second is 42.
    return {.Days = milliseconds / day,
        .Hours = milliseconds % day / hour,
        .Minutes = milliseconds % hour / minute,
        .Seconds = milliseconds % minute / second,
        .Milliseconds = milliseconds % second};
}

std::string WithUnit(std::string_view unitKey, int64_t count) {
    return Format(LocalizationManager::Get(unitKey), count);
}
std::string WithUnitOrEmpty(std::string_view unitKey, int64_t count) {
    // The space belongs to the unit, so a hidden unit leaves no gap.
    return count > 0 ? WithUnit(unitKey, count) + " " : "";
}

}  // namespace

std::string TimeToStringDHM(double seconds) {
    const TimeParts time = SplitTime(seconds);
    return Format("{0} {1} {2}", WithUnit("time_days", time.Days), WithUnit("time_hours", time.Hours),
        WithUnit("time_minutes", time.Minutes));
}

std::string TimeToStringDHMHideZero(double seconds) {
    const TimeParts time = SplitTime(seconds);
    // Minutes are shown even if they are 0, so the text is never without a unit.
    return WithUnitOrEmpty("time_days", time.Days) + WithUnitOrEmpty("time_hours", time.Hours) +
           WithUnit("time_minutes", time.Minutes);
}

std::string CountdownText(double secondsLeft) {
    constexpr double minute = 60;
    // With 30 s left, this formats 90 s and shows 1 minute. A finished countdown gets no extra
    // minute and shows 0.
    return TimeToStringDHMHideZero(secondsLeft > 0 ? secondsLeft + minute : 0);
}

std::string TimeToStringHMSHideZero(double seconds) {
    const TimeParts time = SplitTime(seconds);
    return WithUnitOrEmpty("time_hours", time.Hours) + WithUnitOrEmpty("time_minutes", time.Minutes) +
           WithUnit("time_seconds", time.Seconds);
}

std::string TimeToStringScore(double seconds) {
    if (!IsPositiveDuration(seconds)) return "--:--.---";
    const TimeParts time = SplitTime(seconds);
    return Format("{0:D2}:{1:D2}.{2:D3}", time.Minutes, time.Seconds, time.Milliseconds);
}

std::string DateToString(DateTime moment, const char* format) {
    const std::time_t seconds = moment.UnixSeconds();
    std::tm parts;
    gmtime_r(&seconds, &parts);
    char text[64];
    const size_t length = std::strftime(text, sizeof text, format, &parts);
    // If the text doesn't fit into the buffer, strftime returns 0 and leaves its contents
    // unspecified. Using the length makes the result empty then.
    return {text, length};
}

}  // namespace Orvanta::TimeUtils
