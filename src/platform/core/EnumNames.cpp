#include "core/EnumNames.h"

namespace Orvanta::detail {

// Reads the names of an enumeration's values from the signature of SignatureWith, which the compiler has written:
// "... Values = {Orvanta::Mode::Goal, (Orvanta::Mode)1, Orvanta::Mode::Crown, (Orvanta::Mode)3}; ...". In this
// example, the values 1 and 3 don't exist, so the result is {"Goal", "", "Crown"}.
std::vector<std::string_view> ParseValueNames(std::string_view signature) {
    constexpr std::string_view start = "Values = {", separator = ", ";
    signature.remove_prefix(signature.find(start) + start.size());
    std::string_view values = signature.substr(0, signature.find('}'));

    std::vector<std::string_view> names;
    size_t countToLastNamed = 0;
    while (!values.empty()) {
        const std::string_view value = values.substr(0, values.find(separator));
        const bool hasName = value[0] != '(';
        names.push_back(hasName ? value.substr(value.rfind(':') + 1) : std::string_view());
        if (hasName) countToLastNamed = names.size();
        values.remove_prefix(std::min(value.size() + separator.size(), values.size()));
    }
    names.resize(countToLastNamed);  // drops the unused values at the end
    return names;
}

}  // namespace Orvanta::detail
