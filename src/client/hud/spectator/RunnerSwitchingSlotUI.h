#pragma once

#include "interfaces/PlayerHero.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows a runner to which the player can switch.
class RunnerSwitchingSlotUI final : public View {
public:
    const Toggle& ToggleRunner() const { return _toggleRunner; }
    // Called when the player wants the match to offer another runner in place of this one.
    Callbacks<>& OtherRunnerWanted() const { return _btnReset.Clicked(); }

    // Hides the slot if `hero` is empty. `canGetOtherRunner` enables the button that replaces this runner.
    void UpdateRunner(const PlayerHero& hero, bool canGetOtherRunner) const;

private:
    Image _imgRunnerIcon;
    Text _txtRunnerName, _txtRunnerLevel;
    Toggle _toggleRunner;
    Button _btnReset;
    BIND(_imgRunnerIcon, _txtRunnerName, _txtRunnerLevel, _toggleRunner, _btnReset)
};

}  // namespace Orvanta
