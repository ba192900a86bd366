#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

int TemplatePlan::Find(std::string_view path, int start) const {
    if (path == ".") return start;
    const size_t slash = path.find('/');
    for (size_t i = size_t(start + 1); i < Objects.size(); ++i)
        if (Objects[i].Parent == start && Objects[i].Name == path.substr(0, slash))
            return slash == path.npos ? int(i) : Find(path.substr(slash + 1), int(i));
    return None;
}

}  // namespace Orvanta
