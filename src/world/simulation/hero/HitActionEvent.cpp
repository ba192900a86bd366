#include "simulation/hero/HitActionEvent.h"

#include "core/Clock.h"
#include "events/EventBus.h"

namespace Orvanta {

void HitActionEvent::Trigger(E type, Orvanta::PlayerRef player) {
    auto& event = ReusedEvent<HitActionEvent>();
    if (type == E::Off) {
        event.OldTime = -1;
        return;
    }
    const double now = Time().UnscaledNow();
    if (event.OldTime >= 0 && now - event.OldTime < 0.5) return;  // at most one in half a second
    event = {type, player, now};
    Post(event);
}

}  // namespace Orvanta
