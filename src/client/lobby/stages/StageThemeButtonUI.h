#pragma once

#include "data/modes/StageLoadingTipData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The button that opens a theme of stages. The prologue is always unlocked. The other themes are unlocked
// when the player has cleared the first few stages of the prologue.
class StageThemeButtonUI final : public View {
public:
    void Refresh();
    void PlayUnlockAnim() { Self().Play("Unlock"); }

private:
    void OnCreated() override;
    void OnEnabled() override { Refresh(); }
    void OnClickStageTheme();

    StageTheme _targetTheme{};
    TEMPLATE_FIELDS(_targetTheme)

    Button _button;
    Text _txtName, _txtCoinCount, _txtLocked;
    Widget _layerCoins, _layerLocked;
    BIND(_button, _txtName, _txtCoinCount, _txtLocked, _layerCoins, _layerLocked)
};

}  // namespace Orvanta
