#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

// Parsers for numbers in game data. The numbers have a decimal point whatever the system's language is. White
// space around them is ignored.

namespace Orvanta {

struct Vector3;

// Returns nothing if the text isn't a finite number, or if the number is out of range. Defined for int32_t,
// int64_t, float and double.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text);

// Return 0 if the text isn't a number.
int32_t GetIntValue(std::string_view text);
float GetFloatValue(std::string_view text);

// Parses "(1.5, 2, 3)", with or without the parentheses. Returns false if the text doesn't consist of three
// numbers. Parts that aren't numbers then become 0: "(1, x, 3)" becomes (1, 0, 3). If the text has more or
// fewer than three parts, `value` becomes (0, 0, 0).
bool TryParseVector3(std::string_view text, Vector3& value);

}  // namespace Orvanta
