#include "simulation/hero/HitActionEvent.h"

#include "core/Clock.h"
#include "events/EventBus.h"

namespace Orvanta {

void HitActionEvent::Trigger(E type, Orvanta::PlayerRef player) {
    auto& lastEvent = ReusedEvent<HitActionEvent>();  // is kept between the calls
    if (type == E::Off) {
        lastEvent.OldTime = Never;
        return;
    }
    constexpr double minInterval = 0.5;  // seconds
    const double now = Time().UnscaledNow();
    const bool isTooSoon = lastEvent.OldTime != Never && now - lastEvent.OldTime < minInterval;
    if (isTooSoon) return;
    lastEvent = {.EventType = type, .PlayerRef = player, .OldTime = now};
    Post(lastEvent);
}

}  // namespace Orvanta
