#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A reward for a number of points in a week.
class WeeklyMissionRewardSlotUI final : public View {
public:
    // `milestone` is an index into the milestones of GameConfig. `points` are those that have already flown
    // to the counter.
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
