#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

enum class TaskPageType { Attendance, Mission, Ads };

// A page of the tasks window. The page updates when it is shown and when the account changes.
class TaskPageUI : public View, Listener<UserDataSyncEvent> {
protected:
    virtual void UpdateData() = 0;
    // Returns the seconds until there are new tasks. When this time is over, the page loads the account
    // again.
    virtual double SecondsLeft() const = 0;
    virtual void ShowRemainingTime(double secondsLeft) const = 0;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnEvent(const UserDataSyncEvent& /*account*/) override { UpdateData(); }

    Routine _countdown;
};

}  // namespace Orvanta
