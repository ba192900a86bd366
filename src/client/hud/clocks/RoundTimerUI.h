#pragma once

#include "match/hud/HudEvents.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The clock of time attacks and crown chases.
class RoundTimerUI final : public IBaseUI, Listeners<RoundTimerUIEvent, GamePhaseChangedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnUpdate() override;
    void OnEvent(const RoundTimerUIEvent& event) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;

    void DecreaseTimer();
    void IncreaseTimer();
    void WarningTextEffect(float remaining);
    void CancelWarningEffect();

    Text _timerText;
    BIND(_timerText)

    float _warningStartTime = 10;  // seconds that are left when the warning begins
    float _warningMaxTime = 10;    // seconds that are left when it reaches its full strength
    float _bgmWarningPitch = 1.1225f;
    TEMPLATE_FIELDS(_warningStartTime, _warningMaxTime, _bgmWarningPitch)

    void (RoundTimerUI::*_updateTimerAction)() = nullptr;
    float _currentRoundTime = 0;
    bool _isWarning = false;
};

}  // namespace Orvanta
