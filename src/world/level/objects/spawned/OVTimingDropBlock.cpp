/*
 * Follows the race phases on the authority, which alone writes the replicated CountDownTimer. Tick
 * derives both the text and the visibility of the ground from this timer, so no other state has to
 * be sent.
 */
#include <cmath>

#include "core/Text.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/WorldText.h"

namespace Orvanta {

// Ground that disappears some time after the race has started, and shows the remaining seconds.
class OVTimingDropBlock final : public NetworkBehaviour, Listener<GamePhaseChangedEvent> {
    Replicated<TickTimer> CountDownTimer{this, "CountDownTimer"};

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (!IsSpawned() || !HasStateAuthority()) return;
        // An empty timer isn't running, so Tick shows the ground again with the full duration
        // until the race runs.
        if (event.Phase == GamePhase::Countdown) CountDownTimer = {};
        if (event.Phase == GamePhase::Running) CountDownTimer = TickTimer::FromSeconds(_countDownDuration);
    }
    void Tick() override {
        const bool isGone = CountDownTimer->Expired();
        const float remainingSeconds =
            CountDownTimer->Running() ? CountDownTimer->RemainingSeconds() : _countDownDuration;
        // Rounded up, so that 29.2 seconds show as 30 and 0.2 as 1. A 0 never appears while the
        // ground is still there.
        _tmpCountDown->Text = isGone ? "X" : Format("{0}", int(std::ceil(remainingSeconds)));
        Object().Find("Model")->SetActive(!isGone);
    }

    Ref<WorldText> _tmpCountDown;
    float _countDownDuration = 30;  // seconds
    TEMPLATE_FIELDS(_tmpCountDown, _countDownDuration)
};
REGISTER_COMPONENT(OVTimingDropBlock)

}  // namespace Orvanta
