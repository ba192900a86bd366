/*
 * Connects a component to its GameObject and the lifecycle: its own flags are kept here, while
 * enabling, disabling and destruction are passed on to ObjectLifecycle().
 */
#include "objects/Component.h"

#include "core/TypeName.h"
#include "objects/Lifecycle.h"

namespace Orvanta {

Component::Component() {
    ++_createdCount;
}

Component::~Component() {
    // Releases the pin that GameObject::Attach took. A component that was never attached has none
    // to release.
    if (_object) _object->Unpin();
}

bool Component::Active() const {
    return _enabled && Alive() && _object && _object->Active();
}

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    if (enabled)
        ObjectLifecycle().Enable(*this);
    else
        ObjectLifecycle().Disable(*this);
}

std::string Component::ClassName() const {
    return TypeName(typeid(*this));
}

void Component::Destroy() {
    ObjectLifecycle().MarkForDestruction(*this);
}

void Component::OnUpdate() {
    _isInUpdateList = false;  // Lifecycle then removes the component from the list
}
void Component::OnLateUpdate() {
    _isInLateUpdateList = false;
}

}  // namespace Orvanta
