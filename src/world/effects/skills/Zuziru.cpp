#include <algorithm>

#include "effects/OVNetworkEffect.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A fire that stays where it was lit. It hits each agent once, and fades out at its end.
class ZuziruFireEffect final : public OVNetworkEffect {
    void Render() override {
        const float dissolved = 1 - std::min(LifeTimer->RemainingSeconds() / _transitionTime, 1.f);
        for (Visual* visual : Object().GetAll<Visual>(Inactive::Include)) visual->Set("dissolved", dissolved);
    }

    float _transitionTime = 0.5f;  // seconds
    TEMPLATE_FIELDS(_transitionTime)
};
REGISTER_COMPONENT(ZuziruFireEffect)

}  // namespace Orvanta
