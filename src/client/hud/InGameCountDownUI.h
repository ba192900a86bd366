#pragma once

#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Three, two, one, go. Before the first round it also says which map this is.
class InGameCountDownUI final : public CountdownUI, Listener<GamePhaseChangedEvent> {
public:
    float CountdownFrom() const override;
    void Show(const Json& record) override;  // { "seconds": 5.9 } from now, the race begins

private:
    static constexpr int Counts = 3;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void Set();
    Routine Countdown(float seconds);
    Routine Go();

    Widget _playerInfo;
    Text _textMapName, _textMapCreator, _textMapModeDescription, _count, _go;
    BIND(_playerInfo, _textMapName, _textMapCreator, _textMapModeDescription, _count, _go)
    float _playerInfoTime = 2;     // seconds
    float _lookAtGoalTime = 2.6f;  // instead of all of it, in a time attack
    TEMPLATE_FIELDS(_playerInfoTime, _lookAtGoalTime)
    bool _isPlayerInfoSeen = false;
};

}  // namespace Orvanta
