#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace Orvanta {

struct Color;

namespace Utils {

// Addresses: one slash between all parts. Files on this machine have PathBelow, which lets nobody climb out.
std::string UrlCombine(std::initializer_list<std::string_view> parts);

// Digits to name a room by. Few of them can come up twice: whoever finds the room taken draws again.
std::string GenerateUniqueHashKey(int digits);

// As the list of versions that the servers let in has it.
std::string GetAppVersion();

// With the time at which this program was made: "PROD|1.0-world 2026.12.25 06:40".
std::string GetBuildSignature();

// A player called "<size=500>" shall not write over the screens of others.
std::string WithoutMarks(std::string_view name);

// "Runner#12" with its number in a colour, as texts on screens mark it.
std::string RunnerTagToRichText(std::string_view runnerTag, const Color& tagColor);

}  // namespace Utils
}  // namespace Orvanta
