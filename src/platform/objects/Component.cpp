#include "objects/Component.h"

#include "objects/Lifecycle.h"

namespace Orvanta {

Component::Component() = default;

Component::~Component() {
    if (_object) _object->Unpin();
}

bool Component::Active() const { return _enabled && _object->Active() && Alive(); }

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    if (enabled)
        ObjectSteps().Run(*this);
    else
        ObjectSteps().Stop(*this);
}

void Component::Destroy() { ObjectSteps().MarkForDestruction(*this); }

void Component::OnUpdate() { _updates = false; }
void Component::OnLateUpdate() { _lateUpdates = false; }

}  // namespace Orvanta
