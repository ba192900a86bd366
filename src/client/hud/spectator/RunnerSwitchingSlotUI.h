#pragma once

#include "interfaces/PlayerHero.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows a runner to which the player can switch. The player can reset the slot to get another runner there.
class RunnerSwitchingSlotUI final : public View {
public:
    const Toggle& ToggleRunner() const { return _toggleRunner; }
    Callbacks<>& ResetClicked() const { return _btnReset.Clicked(); }

    // Hides the slot if `hero` is empty.
    void UpdateRunner(const PlayerHero& hero, bool canReset) const;

private:
    Image _imgRunnerIcon;
    Text _txtRunnerName, _txtRunnerLevel;
    Toggle _toggleRunner;
    Button _btnReset;
    BIND(_imgRunnerIcon, _txtRunnerName, _txtRunnerLevel, _toggleRunner, _btnReset)
};

}  // namespace Orvanta
