#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The help text and the buttons for a DetailTool, which edits the path of a platform or the trigger of a fan.
class DetailUI final : public View {
public:
    void Refresh();

private:
    void OnCreated() override;

    Text _txtHelp;
    Button _btnErase, _btnClear, _btnDone;
    BIND(_txtHelp, _btnErase, _btnClear, _btnDone)
};

}  // namespace Orvanta
