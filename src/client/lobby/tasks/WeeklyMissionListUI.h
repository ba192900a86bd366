#pragma once

#include "lobby/currency/CurrencyCounter.h"
#include "lobby/tasks/WeeklyMissionRewardSlotUI.h"

namespace Orvanta {

// The mission points of this week, and the rewards that they unlock.
class WeeklyMissionListUI final : public CurrencyCounter {
public:
    static bool HasClaimableReward();
    void Refresh() override;
    void ShowResetTime(double secondsLeft) const;

private:
    void OnCreated() override;

    std::vector<Ref<WeeklyMissionRewardSlotUI>> _rewardsSlotList;
    Image _icon;
    Text _txtResetTime, _txtCompletedCount;
    Slider _missionPointBar;
    BIND(_rewardsSlotList, _icon, _txtResetTime, _txtCompletedCount, _missionPointBar, _acquireEffectUI)
};

}  // namespace Orvanta
