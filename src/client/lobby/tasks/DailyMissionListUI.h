#pragma once

#include "lobby/tasks/DailyMissionSlotUI.h"

namespace Orvanta {

// The missions of the day, and the reward for completing all of them.
class DailyMissionListUI final : public View {
public:
    static bool HasClaimableReward();
    void UpdateData();
    void ShowResetTime(double secondsLeft) const;

private:
    void OnCreated() override;
    void OnClickAllClearReward();
    void ShowAllClearReward() const;

    std::vector<Ref<DailyMissionSlotUI>> _missionSlotList;
    Text _txtResetTime, _txtDoneCount;
    Button _btnReward;
    Image _rewardImage;
    BIND(_missionSlotList, _txtResetTime, _txtDoneCount, _btnReward, _rewardImage)
};

}  // namespace Orvanta
