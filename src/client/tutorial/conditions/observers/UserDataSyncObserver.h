#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// Checks its conditions when the account has changed.
class UserDataSyncObserver final : public TutorialConditionObserver, Listener<UserDataSyncEvent> {
public:
    UserDataSyncObserver() { StartListening(); }

private:
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Notify(); }
};

}  // namespace Orvanta
