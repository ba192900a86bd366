#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// How well the player knows a runner. It leads to what that brings, and glows if something waits there.
class MasteryInfoUI final : public View {
public:
    void ShowMasteryInfo(int heroId);
    static bool IsRewardAvailable();  // for any runner

private:
    void OnCreated() override;

    int _selectedHeroId = 0;

    Image _imgRunnerSymbol;
    Text _txtLevel, _txtExp;
    Slider _expBar;
    Widget _alarmLayer;
    Button _btnOpenMasteryLevelReward;
    BIND(_imgRunnerSymbol, _txtLevel, _txtExp, _expBar, _alarmLayer, _btnOpenMasteryLevelReward)
};

}  // namespace Orvanta
