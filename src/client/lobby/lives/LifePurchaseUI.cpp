#include "lobby/lives/LifePurchaseUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LifePurchaseUI)

void LifePurchaseUI::OnCreated() {
    _closeButton.Clicked().Add([] {
        UIManager& screens = UIManager::Instance();
        if (!screens.IsEscapeLocked) screens.CloseUI<LifePurchaseUI>();  // no advertisement runs
    });
}

void LifePurchaseUI::OpenTab(LifePurchaseType tab) {
    LifePurchaseUI* popup = UIManager::Instance().OpenUI<LifePurchaseUI>();
    if (!popup) return;
    popup->_purchaseSlot->Refresh(tab);
    popup->_adSlot->Refresh(tab);
}

}  // namespace Orvanta
