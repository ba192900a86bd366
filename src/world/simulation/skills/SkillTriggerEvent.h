#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// Posted when a round begins. In spite of its name, StartCoolTime ends the cooldowns of all skills. It also
// resets the skill gauges.
struct SkillTriggerEvent {
    enum class E { StartCoolTime };
    E EventType = E::StartCoolTime;

    static void Trigger(E type) { Post(SkillTriggerEvent{type}); }
};

}  // namespace Orvanta
