#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "screens/Screen.h"

namespace Orvanta {

// Base class of the pass's pages. A page is refreshed whenever it is opened, and when the account has
// changed.
class BattlePassPageUI : public View, Listener<UserDataSyncEvent> {
public:
    virtual void Refresh() = 0;

protected:
    void OnEnabled() override {
        StartListening();
        Refresh();
    }
    void OnDisabled() override { StopListening(); }

private:
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
};

}  // namespace Orvanta
