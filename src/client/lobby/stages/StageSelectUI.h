#pragma once

#include "lobby/stages/StageInformationUI.h"
#include "lobby/stages/StageSlotUI.h"
#include "presentation/IBaseUI.h"
#include "screens/Pointer.h"

namespace Orvanta {

// The stages of a theme. A click on a stage shows its description, which has the button that starts
// the stage.
class StageSelectUI final : public IBaseUI,
                            public HandlesClick,
                            Listeners<StagesChangedEvent, StageFocusEvent> {
public:
    static void Open(StageTheme theme);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    bool HandleBackKey() override;
    // A click beside the stages closes the description.
    void OnPointerClick(const Pointer& /*pointer*/) override { Post(StageFocusEvent{}); }
    void OnEvent(const StagesChangedEvent& /*stage*/) override { Refresh(); }
    void OnEvent(const StageFocusEvent& focus) override;
    void Refresh() override;
    void MoveToCurrentSlot();

    StageTheme _selectedTheme{};
    bool _isStageFocused = false;  // the description of a stage is shown

    Ref<StageSlotListUI> _scroll;
    Ref<StageInformationUI> _information;
    Text _txtCategoryHeader, _txtSuperCoins;
    Button _btnClose;
    BIND(_scroll, _information, _txtCategoryHeader, _txtSuperCoins, _btnClose)
};

}  // namespace Orvanta
