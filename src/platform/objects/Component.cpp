#include "objects/Component.h"

#include "core/TypeName.h"
#include "objects/Lifecycle.h"

namespace Orvanta {

Component::Component() {
    ++_everMade;
}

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
    return TypeName(typeid(*this));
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
