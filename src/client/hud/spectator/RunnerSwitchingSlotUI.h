#pragma once

#include "interfaces/PlayerHero.h"
#include "screens/Screen.h"

namespace Orvanta {

// A runner whom the player is offered.
class RunnerSwitchingSlotUI final : public View {
public:
    const Toggle& ToggleRunner() const { return _toggleRunner; }
    Callbacks<>& ResetWanted() const { return _btnReset.Clicked(); }  // another one instead

    void UpdateRunner(const PlayerHero& hero, bool hasResets) const;  // hidden if it is none

private:
    Image _imgRunnerIcon;
    Text _txtRunnerName, _txtRunnerLevel;
    Toggle _toggleRunner;
    Button _btnReset;
    BIND(_imgRunnerIcon, _txtRunnerName, _txtRunnerLevel, _toggleRunner, _btnReset)
};

}  // namespace Orvanta
