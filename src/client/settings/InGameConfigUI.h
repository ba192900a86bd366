#pragma once

#include <map>

#include "controls/ControlButtons.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Lets the player choose a layout of the touch controls, and move and resize its buttons.
class InGameConfigUI final : public IBaseUI {
public:
    static bool HasUsefulSettings();  // false if no setting of this screen affects the player

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }

    void OnCreated() override;
    Task<> OnOpen() override;
    void OnClose() override;
    void ResetToDefault();
    void Save();

    OVInputType _savedInputType{};  // restored when the screen closes

    Ref<ControlButtons> _controls;
    std::map<OVInputType, Toggle> _layout;  // one toggle for each layout
    Slider _buttonSizeScaler;
    Button _btnReset, _btnCancel, _btnSave;
    BIND(_controls, _layout, _buttonSizeScaler, _btnReset, _btnCancel, _btnSave)
};

}  // namespace Orvanta
