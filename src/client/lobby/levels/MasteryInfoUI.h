#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// Shows the player's mastery level of a runner, and a mark if a reward for mastery can be claimed. A press
// opens the list of these rewards.
class MasteryInfoUI final : public View {
public:
    void ShowMasteryInfo(int heroId);
    static bool IsRewardAvailable();  // for any of the player's runners

private:
    void OnCreated() override;

    int _selectedHeroId = 0;

    Image _imgRunnerSymbol;  // the icon of the runner's skill
    Text _txtLevel, _txtExp;
    Slider _expBar;
    Widget _alarmLayer;  // the mark that a reward can be claimed
    Button _btnOpenMasteryLevelReward;
    BIND(_imgRunnerSymbol, _txtLevel, _txtExp, _expBar, _alarmLayer, _btnOpenMasteryLevelReward)
};

}  // namespace Orvanta
