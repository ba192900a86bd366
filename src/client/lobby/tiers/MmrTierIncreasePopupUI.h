#pragma once

#include <functional>

#include "core/GameInstance.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Congratulates the player on a higher tier.
class MmrTierIncreasePopupUI final : public IBaseUI {
public:
    // True after the player has reached a higher tier, until this popup opens or another player signs in.
    static inline PerGameInstance<bool> IsMmrIncreased;
    static void Open(std::function<void()> onClose);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnClose() override { _onClose(); }

    std::function<void()> _onClose = [] {};

    Button _btnCanvas;
    Image _imgTierIcon, _imgSubTierIcon;
    Text _txtTierName;
    BIND(_btnCanvas, _imgTierIcon, _imgSubTierIcon, _txtTierName)
};

}  // namespace Orvanta
