#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

// Numbers in game data, written the English way whatever the machine's language is. White space around them
// doesn't matter.

namespace Orvanta {

struct Vector3;

// For int32_t, int64_t, float and double.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text);

// 0 for what is no number.
int32_t GetIntValue(std::string_view text);
float GetFloatValue(std::string_view text);

// "(1.5, 2, 3)", also without the parentheses. A part that is no number counts as 0, and the answer is no.
bool TryParseVector3(std::string_view text, Vector3& value);

}  // namespace Orvanta
