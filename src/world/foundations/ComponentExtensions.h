#pragma once

#include "objects/GameObject.h"

namespace Orvanta::Tools {

// Shows or hides the component's object; no component is fine.
inline void SetActive(const Ref<Component>& component, bool active) {
    if (component) component->Object().SetActive(active);
}

}  // namespace Orvanta::Tools
