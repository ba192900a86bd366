#include "lobby/shop/ShopAlarmUI.h"

#include "lobby/shop/ShopOffers.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopAlarmUI)

void ShopAlarmUI::OnEnabled() {
    StartListening();
    Refresh();
    _keepFresh = ShopOffers::KeepFresh();
}

void ShopAlarmUI::OnDisabled() {
    StopListening();
    _keepFresh.Stop();
}

void ShopAlarmUI::Refresh() const {
    _mark.SetActive(ShopOffers::HasFree());
}

}  // namespace Orvanta
