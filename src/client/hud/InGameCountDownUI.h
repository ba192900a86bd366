#pragma once

#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Counts down to the start of a round: three, two, one, go. Before the first round, also shows the name and
// the rules of the map.
class InGameCountDownUI final : public CountdownUI, Listener<GamePhaseChangedEvent> {
public:
    float CountdownFrom() const override;
    void Show(const Json& record) override;  // { "seconds": 5.9 } is the time until the race begins

private:
    static constexpr int CountdownSeconds = 3;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void ShowMapInfo();
    Routine Countdown(float secondsUntilStart);
    Routine Go();

    Widget _playerInfo;
    Text _textMapName, _textMapCreator, _textMapModeDescription, _count, _go;
    BIND(_playerInfo, _textMapName, _textMapCreator, _textMapModeDescription, _count, _go)
    float _playerInfoTime = 2;  // seconds
    // How long the camera shows the goal before a time attack, in seconds.
    float _lookAtGoalTime = 2.6f;
    TEMPLATE_FIELDS(_playerInfoTime, _lookAtGoalTime)
    bool _isPlayerInfoSeen = false;
};

}  // namespace Orvanta
