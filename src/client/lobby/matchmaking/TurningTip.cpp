/*
 * Restart stops the old loop and starts one that calls ShowNext before each delay.
 */
#include "lobby/matchmaking/TurningTip.h"

#include "tasks/Waits.h"

namespace Orvanta {

void TurningTip::Restart() {
    _turning.Stop();
    _turning = Turn();
}

Routine TurningTip::Turn() {
    for (;;) {
        ShowNext();
        co_await Delay(_tipChangeDelaySec);
    }
}

}  // namespace Orvanta
