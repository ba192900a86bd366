#include "core/EnumNames.h"

namespace Orvanta::detail {

// Returns the names of an enumeration's values. `signature` is the __PRETTY_FUNCTION__ of SignatureWith. It
// contains the names, and a number for each value that has no name. For example, "... Values =
// {Orvanta::Mode::Goal, (Orvanta::Mode)1, Orvanta::Mode::Crown, (Orvanta::Mode)3, (Orvanta::Mode)4}; ..."
// returns "Goal", "" and "Crown".
std::vector<std::string_view> ParseValueNames(std::string_view signature) {
    constexpr std::string_view start = "Values = {", separator = ", ";
    signature.remove_prefix(signature.find(start) + start.size());
    std::string_view values = signature.substr(0, signature.find('}'));

    std::vector<std::string_view> names;
    while (!values.empty()) {
        const std::string_view value = values.substr(0, values.find(separator));
        const bool hasName = value[0] != '(';
        names.push_back(hasName ? value.substr(value.rfind(':') + 1) : std::string_view());
        values.remove_prefix(std::min(value.size() + separator.size(), values.size()));
    }
    while (!names.empty() && names.back().empty()) names.pop_back();  // the unused values at the end
    return names;
}

}  // namespace Orvanta::detail
