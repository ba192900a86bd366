/*
 * Clears the race display: posts events that turn parts of it off, then hides the controls and
 * closes two screens directly.
 */
#include "match/hud/ClearHud.h"

#include "interfaces/Controls.h"
#include "interfaces/Screens.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/zone/DeadZoneEvent.h"

namespace Orvanta {

void ClearHud() {
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::HideAll);
    // No RoundTimerUIEvent is posted along with these events, which is why the clock stays.
    TobBarUIEvent::Trigger(TobBarUIEvent::E::Off);
    DeadZoneEvent::Trigger(DeadZoneEvent::E::Off);
    SpectatorUIEvent::Trigger(SpectatorUIEvent::E::Off);
    Controls->Hide();
    Screens->Close("RestartUI");
    Screens->Close("RaceResultBottomUI");
}

}  // namespace Orvanta
