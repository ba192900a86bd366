#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The loading screen before a stage or a time attack. Shows a tip.
class LoadingStageUI final : public View {
    void OnEnabled() override { ShowTip(); }
    void ShowTip();

    Text _txtStageName, _txtTipName, _txtTipDesc;
    Image _imgTipIcon;
    BIND(_txtStageName, _txtTipName, _txtTipDesc, _imgTipIcon)
};

}  // namespace Orvanta
