#pragma once

#include <string_view>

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

// A method's own name: "OnTaken".
template <auto Method>
constexpr std::string_view MethodName() {
    std::string_view text =
        __PRETTY_FUNCTION__;  // "... [with auto Method = &Orvanta::OVCrown::OnTaken; ...]"
    text.remove_prefix(text.find("Method = ") + 9);
    text = text.substr(0, text.find_first_of(";]"));
    return text.substr(text.rfind(':') + 1);
}

}  // namespace Orvanta
