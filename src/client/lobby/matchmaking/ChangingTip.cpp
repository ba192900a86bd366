/*
 * Shows a tip, waits, and repeats until stopped; a restart begins a full delay again.
 */
#include "lobby/matchmaking/ChangingTip.h"

#include "tasks/Waits.h"

namespace Orvanta {

void ChangingTip::Restart() {
    _changes.Stop();
    _changes = ChangeRegularly();
}

Routine ChangingTip::ChangeRegularly() {
    for (;;) {
        ShowNext();
        co_await Delay(_tipChangeDelaySec);
    }
}

}  // namespace Orvanta
