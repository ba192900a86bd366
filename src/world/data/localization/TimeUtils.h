#pragma once

#include <string>

#include "core/Clock.h"

namespace Orvanta::TimeUtils {

// How screens write a time, in the player's language. All take seconds, and nothing left has a look of its own.

std::string TimeToStringDHM(double seconds);          // 1D 0H 5M
std::string TimeToStringDHMHideZero(double seconds);  // 1D 5M
std::string TimeToStringHMSHideZero(double seconds);  // 5H 3M 20S
std::string TimeToStringScore(double seconds);        // 01:05.042

// A moment, as std::strftime writes it.
std::string DateToString(DateTime moment, const char* format);

}  // namespace Orvanta::TimeUtils
