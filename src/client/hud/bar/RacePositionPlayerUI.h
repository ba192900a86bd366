/*
 * Holds one entry of the bar, which is bound to a player by SetTargetPlayer and can be given
 * another one later. Events reach every listening entry, so each compares the event's player with
 * _playerRef. Lives and state change through events, but the score is polled in OnUpdate.
 */
#pragma once

#include <array>

#include "match/hud/HudEvents.h"
#include "match/players/InactivePlayer.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows one runner in the bar at the top of a race's screen.
class RacePositionPlayerUI final : public View, Listener<RacePositionPlayerUIEvent> {
public:
    void SetTargetPlayer(const InactivePlayer& player);
    PlayerRef Player() const { return _playerRef; }
    Widget GetHeroIconTransform() const { return _imageHeroIcon; }

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnUpdate() override;
    void OnEvent(const RacePositionPlayerUIEvent& event) override;
    void UpdatePlayerRoundUI() const;
    void ShowScoreOrLives() const;

    Widget _own, _hpProgressBar, _playerFail, _round, _point;
    Text _textPlayerName, _pointText;
    Image _imageHeroIcon;
    // A player with one life shows only the first heart, and more than two lives look like two.
    std::array<Widget, 2> _hearts;
    BIND(_own, _hpProgressBar, _playerFail, _round, _point, _textPlayerName, _pointText, _imageHeroIcon,
        _hearts)

    PlayerRef _playerRef;
    // OnUpdate compares it with the player's score, to set the text only after a change.
    int _score = 0;  // the score that is shown
};

}  // namespace Orvanta
