#pragma once

#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// Shows the player's name, portrait and account level in the lobby. When the player has gained experience,
// icons fly here and the number counts up. A press opens the rewards of the account levels. Another button
// copies the runner tag, by which friends find the player.
class AccountInfoUI final : public CurrencyCounter {
public:
    void RefreshAccountInfo();

private:
    void OnCreated() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void Refresh() override;
    void ShowAccountInfo(float exp);
    void OnClickPlayerNameButton();
    static bool IsRewardAvailable();  // whether the player can claim the reward of an account level

    std::string _userId;
    // The displayed experience, which is counted up to AmountToShow(). If it is empty, Refresh displays
    // AmountToShow() at once.
    std::optional<float> _shownExp;
    int _shownLevel = 0;

    Image _imgAccountProfile;
    Text _txtPlayerName, _txtLevel, _txtExp;
    Slider _expBar;
    Widget _alarmLayer;
    Button _btnPlayerName, _btnOpenAccountLevelReward;
    BIND(_imgAccountProfile, _txtPlayerName, _txtLevel, _txtExp, _expBar, _alarmLayer, _btnPlayerName,
        _btnOpenAccountLevelReward, _acquireEffectUI)
};

}  // namespace Orvanta
