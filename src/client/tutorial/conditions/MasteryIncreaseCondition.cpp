#include "lobby/levels/MasteryInfoUI.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

// The mastery of a runner has something for the player.
class MasteryIncreaseCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override { return MasteryInfoUI::IsRewardAvailable(); }
};
REGISTER_COMPONENT(MasteryIncreaseCondition)

}  // namespace Orvanta
