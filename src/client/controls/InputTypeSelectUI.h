#pragma once

#include <map>

#include "controls/OVInputManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Who touches the screen in a run for the first time chooses here what the thumbs get.
class InputTypeSelectUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    bool IsNeeded() const override { return !OVInputManager::Instance().IsChosen(); }
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnClose() override { OVInputManager::Instance().SetChosen(); }  // even after only going back
    void OnClickConfirm();

    std::map<OVInputType, Toggle> _layout;
    Button _btnConfirm;
    BIND(_layout, _btnConfirm)
};

}  // namespace Orvanta
