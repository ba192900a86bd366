#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/EnumNames.h"

namespace Orvanta {

struct Vector3;

// How a cell of a game table becomes a value; false if the text can't be one. A further type gets an overload
// next to it, in its namespace.
bool ReadCell(std::string_view text, int16_t& into);
bool ReadCell(std::string_view text, int32_t& into);
bool ReadCell(std::string_view text, float& into);
bool ReadCell(std::string_view text, double& into);
bool ReadCell(std::string_view text, bool& into);  // TRUE or FALSE, as spreadsheets write it
bool ReadCell(std::string_view text, std::string& into);
bool ReadCell(std::string_view text, Vector3& into);  // (1.5, 2, 3)

template <class Enum>
requires std::is_enum_v<Enum>
bool ReadCell(std::string_view text, Enum& into) {
    const std::optional<Enum> value = EnumFromName<Enum>(text);
    if (value) into = *value;
    return value.has_value();
}

}  // namespace Orvanta
