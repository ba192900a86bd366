#include "objects/Layer.h"

#include <stdexcept>

namespace Orvanta {

namespace {
std::vector<std::string>& Names() {
    static std::vector<std::string> names{"Default"};
    return names;
}
}  // namespace

Layer::Layer(std::string_view name) {
    std::vector<std::string>& names = Names();
    const auto known = std::find(names.begin(), names.end(), name);
    _number = uint8_t(known - names.begin());
    if (known != names.end()) return;
    if (names.size() == 32) throw std::length_error("no layer left for " + std::string(name));
    names.emplace_back(name);
}

std::string_view Layer::Name() const {
    return Names()[_number];
}

}  // namespace Orvanta
