#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// Before a stage or a time attack: something worth knowing.
class LoadingStageUI final : public View {
    void OnEnabled() override { ShowTip(); }
    void ShowTip();

    Text _txtStageName, _txtTipName, _txtTipDesc;
    Image _imgTipIcon;
    BIND(_txtStageName, _txtTipName, _txtTipDesc, _imgTipIcon)
};

}  // namespace Orvanta
