#pragma once

#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace Orvanta {

namespace detail {
template <class E, E... Values>
constexpr std::string_view SignatureWith() {
    return __PRETTY_FUNCTION__;  // "... Values = {Orvanta::Mode::Goal, (Orvanta::Mode)1, ...}; ..."
}
template <class E, int... I>
constexpr std::string_view SignatureWithValues(std::integer_sequence<int, I...>) {
    return SignatureWith<E, E(I)...>();
}
std::vector<std::string_view> ParseValueNames(std::string_view signature);
}  // namespace detail

// Returns the names of an enumeration's values from 0 to 127, indexed by value. Unused values have an empty
// name.
template <class E>
const std::vector<std::string_view>& EnumNames() {
    static const auto names =
        detail::ParseValueNames(detail::SignatureWithValues<E>(std::make_integer_sequence<int, 128>()));
    return names;
}

template <class E>
std::string_view EnumName(E value) {
    const auto& names = EnumNames<E>();
    return size_t(value) < names.size() ? names[size_t(value)] : std::string_view();
}

template <class E>
std::optional<E> EnumFromName(std::string_view name) {
    if (name.empty()) return {};  // unused values have an empty name
    const auto& names = EnumNames<E>();
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return E(i);
    return {};
}

}  // namespace Orvanta
