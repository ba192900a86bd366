#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "screens/Screen.h"

namespace Orvanta {

// A page of the pass. It is drawn anew whenever the player turns to it, and when the account has changed.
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
