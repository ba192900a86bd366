#pragma once

#include <map>

#include "controls/ControlButtons.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Where the player chooses a layout of the touch controls, and moves its buttons to where the thumbs find them.
class InGameConfigUI final : public IBaseUI {
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }

    void OnCreated() override;
    Task<> OnOpen() override;
    void OnClose() override;
    void ResetToDefault();
    void Save();

    OVInputType _savedLayout{};  // any other is only tried out

    Ref<ControlButtons> _controls;
    std::map<OVInputType, Toggle> _layout;
    Slider _buttonSizeScaler;
    Button _btnReset, _btnCancel, _btnSave;
    BIND(_controls, _layout, _buttonSizeScaler, _btnReset, _btnCancel, _btnSave)
};

}  // namespace Orvanta
