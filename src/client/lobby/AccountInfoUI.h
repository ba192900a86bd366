#pragma once

#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// Who plays here, and how far the account is. Experience that is won flies here and is counted up. A press leads to what its
// levels bring; another one copies the name by which friends find the player.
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
    static bool IsRewardAvailable();  // for an account's level

    std::string _userId;
    std::optional<float> _shownExp;  // on its way to what has arrived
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
