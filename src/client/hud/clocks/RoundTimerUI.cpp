#include "hud/clocks/RoundTimerUI.h"

#include <algorithm>
#include <cmath>

#include "core/Text.h"
#include "interfaces/Sounds.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoundTimerUI)

void RoundTimerUI::OnDisabled() {
    StopListening();
    CancelWarningEffect();
}

void RoundTimerUI::OnEvent(const RoundTimerUIEvent& event) {
    CancelWarningEffect();
    switch (event.EventType) {
        using enum RoundTimerUIEvent::E;
        case On:  // GameManager reacts to this event by posting StartDecreaseTimer
            return;
        case Off:  // hides the clock for the rest of the race; the next race has a new one
            return Object().SetActive(false);
        case SetTimer:
            _updateTimerAction = nullptr;  // stops the clock
            return _timerText.Set(Format("{0:F2}", event.Time));
        case StartDecreaseTimer:
            _updateTimerAction = &RoundTimerUI::DecreaseTimer;
            _currentRoundTime = event.Time;
            return;
        case StartIncreaseTimer:  // IncreaseTimer gets the time from the match
            _updateTimerAction = &RoundTimerUI::IncreaseTimer;
            return;
    }
}

void RoundTimerUI::OnEvent(const GamePhaseChangedEvent& event) {
    if (!IsDecided(event.Phase)) return;
    _updateTimerAction = nullptr;
    CancelWarningEffect();
    const Participant* local = PlayerManager::Local();
    if (local && GameModeManager::Instance().ModeType() == ModeType::TimeAttack)
        _timerText.Set(Format("{0:F2}", float(local->Score)));
}

void RoundTimerUI::OnUpdate() {
    if (_updateTimerAction) (this->*_updateTimerAction)();
}

// Updates the clock of a crown chase, in whole seconds. Gets the time from the match if possible, because on
// a slow computer, the match runs more slowly than real time.
void RoundTimerUI::DecreaseTimer() {
    const GameManager* match = GameManager::Instance->Get();
    _currentRoundTime = match && match->IsSpawned() ? match->ChaseTimeLeft()
                                                    : std::max(0.f, _currentRoundTime - Time().Delta());
    _timerText.Set(Format("{0}", int(std::ceil(_currentRoundTime))));
}

// Updates the clock of a time attack. The match measures the time that has passed, which increases, but the
// clock shows the time that is left.
void RoundTimerUI::IncreaseTimer() {
    const GameManager* match = GameManager::Instance->Get();
    if (!match || !match->IsSpawned()) return;
    const float elapsed = match->GetTimeAttackScore();
    const float remaining = std::max(0.f, match->TimeAttackLimit() - elapsed);
    _timerText.Set(Format("{0:F2}", remaining));
    if (remaining <= _warningStartTime) WarningTextEffect(remaining);
}

// The less time is left, the redder the clock blinks and the faster the music plays.
void RoundTimerUI::WarningTextEffect(float remaining) {
    const float secondsToFullStrength = _warningStartTime - _warningMaxTime;
    const float warningSeconds = _warningStartTime - remaining;
    const float strength =
        secondsToFullStrength > 0 ? std::clamp(warningSeconds / secondsToFullStrength, 0.f, 1.f) : 1;
    _timerText.SetSetting("warning", strength);
    Sounds->SetPitch(*LevelSpawner::Music, std::lerp(1.f, _bgmWarningPitch, strength));
    if (!_isWarning) _timerText.Play("Warning");
    _isWarning = true;
}

void RoundTimerUI::CancelWarningEffect() {
    if (!_isWarning) return;
    _isWarning = false;
    _timerText.Stop("Warning");
    _timerText.SetSetting("warning", 0);
    Sounds->SetPitch(*LevelSpawner::Music, 1);
}

}  // namespace Orvanta
