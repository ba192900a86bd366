#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <typeinfo>

namespace Orvanta {

// Returns the name of a type without its namespaces, as used in content files and messages.
template <class T>
constexpr std::string_view TypeName() {
    // The compiler describes this function as "... TypeName() [with T = Orvanta::Engine::OVCrown; ...]".
    std::string_view text = __PRETTY_FUNCTION__;
    constexpr std::string_view start = "T = ";
    text.remove_prefix(text.find(start) + start.size());
    text = text.substr(0, text.find_first_of(";]"));
    const size_t colon = text.substr(0, text.find('<')).rfind(':');
    return colon == text.npos ? text : text.substr(colon + 1);
}

std::string TypeName(const std::type_info& type);

// Returns the name of a member function without its class: "OnTaken".
template <auto Method>
constexpr std::string_view MethodName() {
    // The compiler describes this function as "... [with auto Method = &Orvanta::OVCrown::OnTaken; ...]".
    std::string_view text = __PRETTY_FUNCTION__;
    constexpr std::string_view start = "Method = ";
    text.remove_prefix(text.find(start) + start.size());
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
}

// Removes the first name from a list such as "Width, Height" and returns it. Macros get such a list from
// #__VA_ARGS__.
constexpr std::string_view NextName(std::string_view& names) {
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), names.find_first_not_of(", ", name.size())));
    return name;
}

}  // namespace Orvanta
