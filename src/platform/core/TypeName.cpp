/*
 * Turns a runtime type_info into a readable class name without namespaces.
 */
#include "core/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Orvanta {

std::string TypeName(const std::type_info& type) {
    const std::unique_ptr<char, void (*)(void*)> demangled(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string_view fullName = demangled ? demangled.get() : type.name();
    // The search ends at the first '<', so a::B<c::D> gives B<c::D> and not D>.
    const size_t colon = fullName.substr(0, fullName.find('<')).rfind(':');
    return std::string(fullName.substr(colon + 1));  // without a colon, npos + 1 is 0
}

}  // namespace Orvanta
