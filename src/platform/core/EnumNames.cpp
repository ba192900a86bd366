#include "core/EnumNames.h"

namespace Orvanta::detail {

std::vector<std::string_view> ReadListedNames(std::string_view listed) {
    listed.remove_prefix(listed.find("Values = {") + 10);
    listed = listed.substr(0, listed.find('}'));

    std::vector<std::string_view> names;
    size_t used = 0;
    while (!listed.empty()) {
        const std::string_view value = listed.substr(0, listed.find(", "));
        const bool named = value[0] != '(';
        names.push_back(named ? value.substr(value.rfind(':') + 1) : std::string_view());
        if (named) used = names.size();
        listed.remove_prefix(std::min(value.size() + 2, listed.size()));
    }
    names.resize(used);
    return names;
}

}  // namespace Orvanta::detail
