#include "core/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Orvanta {

std::string TypeName(const std::type_info& type) {
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string_view whole = name ? name.get() : type.name();
    const size_t colon = whole.substr(0, whole.find('<')).rfind(':');
    return std::string(whole.substr(colon + 1));  // without a colon, npos + 1 is 0
}

}  // namespace Orvanta
