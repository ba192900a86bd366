/*
 * Rechecks for free offers when enabled and on account or catalogue events, and keeps the
 * catalogue refresh running only while enabled.
 */
#include "lobby/shop/ShopAlarmUI.h"

#include "lobby/shop/ShopOffers.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopAlarmUI)

void ShopAlarmUI::OnEnabled() {
    StartListening();
    Refresh();
    _catalogueRefresh = ShopOffers::RefreshCatalogueOnChange();
}

void ShopAlarmUI::OnDisabled() {
    StopListening();
    _catalogueRefresh.Stop();
}

void ShopAlarmUI::Refresh() const {
    _mark.SetActive(ShopOffers::HasFree());
}

}  // namespace Orvanta
