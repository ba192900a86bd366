#include "lobby/levels/MasteryInfoUI.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

// Met while the player can claim a reward for the mastery of a runner.
class MasteryIncreaseCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override { return MasteryInfoUI::IsRewardAvailable(); }
};
REGISTER_COMPONENT(MasteryIncreaseCondition)

}  // namespace Orvanta
