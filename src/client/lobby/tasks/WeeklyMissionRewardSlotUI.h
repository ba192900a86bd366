#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// So many points in a week bring this.
class WeeklyMissionRewardSlotUI final : public View {
public:
    // `milestone` counts from 0; `points` are those that the player has seen come.
    void UpdateData(size_t milestone, int points);

private:
    void OnCreated() override;
    void OnClickReward();

    std::string _taskId, _rewardId;

    Button _btnReward;
    Image _rewardImage;
    Text _txtMilestone;
    BIND(_btnReward, _rewardImage, _txtMilestone)
};

}  // namespace Orvanta
