#include "level/format/RecordClass.h"

#include <algorithm>

namespace Orvanta::Engine::UserLevelEditor {

const RecordClass::Member* RecordClass::Find(std::string_view name) const {
    const auto found = std::ranges::find(Members, name, &Member::Name);
    return found == Members.end() ? nullptr : &*found;
}

namespace detail {

std::string NameInFiles(std::string_view function) {
    function.remove_prefix(function.find("T = ") + 4);  // "... [with T = Orvanta::Engine::ModeType; ...]"
    function = function.substr(0, function.find_first_of(";]"));
    std::string name;
    for (size_t i = 0; i < function.size(); ++i) {
        if (function[i] == ':') ++i;
        name += function[i] == ':' ? '.' : function[i];
    }
    return name;
}

std::string_view NextName(std::string_view& names) {
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), names.find_first_not_of(", ", name.size())));
    return name;
}

void MemberReport::AddMember(std::string_view name, const void* member, const MemberType& type) {
    const auto offset = static_cast<const char*>(member) - static_cast<const char*>(Record);
    Into.Members.push_back({name, size_t(offset), type});
}

}  // namespace detail
}  // namespace Orvanta::Engine::UserLevelEditor
