/*
 * Met while CanUpgradeAnyItem finds something to upgrade. The stored answer is refreshed when the
 * account syncs, not in between.
 */
#include "lobby/deck/ItemUpgrade.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

class PowerUpUpgradableCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override { return CanUpgradeAnyItem(); }
};
REGISTER_COMPONENT(PowerUpUpgradableCondition)

}  // namespace Orvanta
