/*
 * Met while the attendance screen reports a claimable reward. The answer is refreshed at account
 * syncs, so it can also become false again.
 */
#include "lobby/tasks/WelcomeAttendanceUI.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

class AttendanceClaimableCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override {
        return WelcomeAttendanceUI::HasClaimableReward();
    }
};
REGISTER_COMPONENT(AttendanceClaimableCondition)

}  // namespace Orvanta
