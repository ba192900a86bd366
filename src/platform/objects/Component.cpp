#include "objects/Component.h"

#include <cxxabi.h>

#include "objects/Lifecycle.h"

namespace Orvanta {

Component::Component() { ++_everMade; }

Component::~Component() {
    if (_object) _object->Unpin();
}

bool Component::Active() const {
    return _enabled && Alive() && _object && _object->Active();
}

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    if (enabled)
        ObjectSteps().Run(*this);
    else
        ObjectSteps().Stop(*this);
}

std::string Component::ClassName() const {
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string_view whole = name ? name.get() : "component";
    const size_t colon = whole.substr(0, whole.find('<')).rfind(':');
    return std::string(whole.substr(colon + 1));  // from the start if there is none
}

void Component::Destroy() {
    ObjectSteps().MarkForDestruction(*this);
}

void Component::OnUpdate() {
    _updates = false;
}
void Component::OnLateUpdate() {
    _lateUpdates = false;
}

}  // namespace Orvanta
