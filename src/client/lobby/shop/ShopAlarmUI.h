#pragma once

#include "account/FrontendServiceClient.h"
#include "events/EventBus.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A mark on the button that leads to the shop. Visible while the shop offers something for free.
class ShopAlarmUI final : public View, Listeners<UserDataSyncEvent, CatalogEvent> {
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const CatalogEvent& /*offers*/) override { Refresh(); }
    void Refresh() const;

    Routine _catalogueRefresh;

    Widget _mark;
    BIND(_mark)
};

}  // namespace Orvanta
