#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// Who plays here. A touch copies the name by which friends find him.
class AccountInfoUI final : public View {
public:
    void RefreshAccountInfo();

private:
    void OnCreated() override;
    void OnClickPlayerNameButton();
    static bool IsRewardAvailable();  // for an account's level

    Button _btnPlayerName;
    Text _txtPlayerName;
    Button _btnOpenAccountLevelReward;
    BIND(_btnPlayerName, _txtPlayerName, _btnOpenAccountLevelReward)
};

}  // namespace Orvanta
