#include "simulation/hero/HitActionEvent.h"

#include "core/Clock.h"
#include "events/EventBus.h"

namespace Orvanta {

void HitActionEvent::Trigger(E type, Orvanta::PlayerRef player) {
    auto& lastEvent = ReusedEvent<HitActionEvent>();
    if (type == E::Off) {
        lastEvent.OldTime = Never;
        return;
    }
    constexpr double minInterval = 0.5;  // seconds
    const double now = Time().UnscaledNow();
    if (lastEvent.OldTime != Never && now - lastEvent.OldTime < minInterval) return;
    lastEvent = {type, player, now};
    Post(lastEvent);
}

}  // namespace Orvanta
