#pragma once

#include <string>

// How screens write a time, which all of these take in seconds. Nothing left, or less, has a look of its own.
namespace Orvanta::TimeUtils {

std::string TimeToStringDHM(double seconds);          // 1D 0H 5M
std::string TimeToStringDHMHideZero(double seconds);  // 1D 5M
std::string TimeToStringHMSHideZero(double seconds);  // 5H 3M 20S
std::string TimeToStringScore(double seconds);        // 01:05.042

}  // namespace Orvanta::TimeUtils
