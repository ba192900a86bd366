/*
 * Sums the time steps since activation and deactivates the object at the limit.
 */
#include "show/LifeTime.h"

#include "core/Clock.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(LifeTime)

void LifeTime::OnUpdate() {
    _age += Time().Delta();
    if (Seconds > 0 && _age >= Seconds) Object().SetActive(false);
}

}  // namespace Orvanta
