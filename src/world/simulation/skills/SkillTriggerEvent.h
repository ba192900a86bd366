#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when a round begins. Ends all cooldowns and resets the skill gauges.
struct SkillTriggerEvent {
    enum class E { StartCoolTime };
    E EventType = E::StartCoolTime;

    static void Trigger(E type) { Post(SkillTriggerEvent{type}); }
};

}  // namespace Orvanta
