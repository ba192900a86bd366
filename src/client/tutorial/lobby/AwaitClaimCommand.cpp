#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "foundations/DebugPrint.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Waits until the player has claimed the reward of a task, or until the timeout.
class AwaitClaimCommand final : public LongTutorialAction {
    Task<> Do() override {
        const double deadline = Time().Now() + _timeoutSec;
        const auto isClaimed = [this] { return UserDataManager::Instance().UserData.HasClaimed(_claimedId); };
        co_await Until([=] { return isClaimed() || Time().Now() > deadline; }, WhileExecuted());
        if (!isClaimed())
            DebugPrint::LogWarning(
                "AwaitClaimCommand", "Can't claimed {0} in {1} seconds.", _claimedId, _timeoutSec);
    }

    std::string _claimedId;
    float _timeoutSec = 5;
    TEMPLATE_FIELDS(_claimedId, _timeoutSec)
};
REGISTER_COMPONENT(AwaitClaimCommand)

}  // namespace Orvanta
