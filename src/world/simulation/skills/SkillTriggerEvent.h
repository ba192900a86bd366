#pragma once

#include "events/EventBus.h"

namespace Orvanta {

// A round begins: all skills are ready, and the gauges are as at the start.
struct SkillTriggerEvent {
    enum class E { StartCoolTime };
    E EventType = E::StartCoolTime;

    static void Trigger(E type) { Post(SkillTriggerEvent{type}); }
};

}  // namespace Orvanta
