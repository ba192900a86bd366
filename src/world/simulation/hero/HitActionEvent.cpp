#include "simulation/hero/HitActionEvent.h"

#include "core/Clock.h"
#include "events/EventBus.h"

namespace Orvanta {

void HitActionEvent::Trigger(E type, Orvanta::PlayerRef player) {
    auto& lastEvent = ReusedEvent<HitActionEvent>();  // is kept between the calls
    if (type == E::Off) {
        lastEvent.OldTime = Never;  // the next On event is posted at once
        return;
    }
    constexpr double minInterval = 0.5;  // seconds
    const double now = Time().UnscaledNow();
    const double lastPostTime = lastEvent.OldTime;
    const bool isTooSoon = lastPostTime != Never && now - lastPostTime < minInterval;
    if (isTooSoon) return;
    lastEvent = {.EventType = type, .PlayerRef = player, .OldTime = now};
    Post(lastEvent);
}

}  // namespace Orvanta
