#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <typeinfo>

namespace Orvanta {

// A class's own name without its namespaces, as game data and messages write it.
template <class T>
constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... TypeName() [with T = Orvanta::Engine::OVCrown; ...]"
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    const size_t colon = text.substr(0, text.find('<')).rfind(':');
    return colon == text.npos ? text : text.substr(colon + 1);
}

std::string TypeName(const std::type_info& type);

// A method's own name: "OnTaken".
template <auto Method>
constexpr std::string_view MethodName() {
    std::string_view text =
        __PRETTY_FUNCTION__;  // "... [with auto Method = &Orvanta::OVCrown::OnTaken; ...]"
    text.remove_prefix(text.find("Method = ") + 9);
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
}

// Takes the first name from those that a macro was given: #__VA_ARGS__ is "Width, Height".
constexpr std::string_view NextName(std::string_view& names) {
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), names.find_first_not_of(", ", name.size())));
    return name;
}

}  // namespace Orvanta
