#pragma once

#include <string>

#include "core/Clock.h"

namespace Orvanta::TimeUtils {

// Returns times as texts for players. Durations are in seconds. Impossible ones, such as negative ones, are
// shown like 0.

std::string TimeToStringDHM(double seconds);          // 1D 0H 5M
std::string TimeToStringDHMHideZero(double seconds);  // 1D 5M
// The time left in a countdown, like TimeToStringDHMHideZero. Adds a minute, because the text has no seconds:
// it would otherwise show 0 minutes during the last one.
std::string CountdownText(double secondsLeft);
std::string TimeToStringHMSHideZero(double seconds);  // 5H 3M 20S
std::string TimeToStringScore(double seconds);        // 01:05.042; "--:--.---" for 0

// Formats a time with std::strftime, without converting it to another time zone.
std::string DateToString(DateTime moment, const char* format);

}  // namespace Orvanta::TimeUtils
