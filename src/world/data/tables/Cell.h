#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/EnumNames.h"

namespace Orvanta {

struct Vector3;

// Reads the text of a table's cell into a value. Returns false if the text isn't valid for the type. For a
// new type, declare an overload next to the type, in its namespace.
bool ReadCell(std::string_view text, int16_t& into);
bool ReadCell(std::string_view text, int32_t& into);
bool ReadCell(std::string_view text, float& into);
bool ReadCell(std::string_view text, double& into);
bool ReadCell(std::string_view text, bool& into);  // TRUE or FALSE, in upper or lower case
bool ReadCell(std::string_view text, std::string& into);
bool ReadCell(std::string_view text, Vector3& into);  // (1.5, 2, 3); empty for (0, 0, 0)

template <class Enum>
requires std::is_enum_v<Enum>
bool ReadCell(std::string_view text, Enum& into) {
    const std::optional<Enum> value = EnumFromName<Enum>(text);
    if (value) into = *value;
    return value.has_value();
}

}  // namespace Orvanta
