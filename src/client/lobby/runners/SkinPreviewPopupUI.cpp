/*
 * Opens the popup that previews a skin for sale and passes the purchase callback on to the preview
 * inside it. Offer is the variant for buying a runner: it stops if the shop is closed, and after
 * the purchase it closes the popup and has the runner's slot refreshed.
 */
#include "lobby/runners/SkinPreviewPopupUI.h"

#include "data/localization/LocalizationManager.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(SkinPreviewPopupUI)

void SkinPreviewPopupUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<SkinPreviewPopupUI>(); });
}

void SkinPreviewPopupUI::Offer(int heroId, int skinId) {
    if (ShopUI::AnnounceIfClosed()) return;
    Open(skinId, [heroId, skinId] {
        UIManager::Instance().CloseUI<SkinPreviewPopupUI>();
        RunnerUIEvent::Trigger(RunnerUIEvent::E::RefreshRunnerSlot, heroId, skinId);
    });
}

void SkinPreviewPopupUI::Open(int skinId, std::function<void()> afterPurchase, const ProductData* product) {
    const CharacterSkinData* skin = DataManager::GetSkin(skinId);
    // An unknown skin also closes a popup that is already open, so no earlier skin stays on show
    // behind the message.
    if (!skin) {
        UIManager::Instance().CloseUI<SkinPreviewPopupUI>();
        return Screens->Announce(LocalizationManager::Get("invalid_request"));
    }
    if (SkinPreviewPopupUI* popup = UIManager::Instance().OpenUI<SkinPreviewPopupUI>())
        popup->_preview->Show(*skin, std::move(afterPurchase), product);
}

}  // namespace Orvanta
