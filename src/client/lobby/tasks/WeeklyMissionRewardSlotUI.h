#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A reward that the player gets for a certain number of mission points in a week.
class WeeklyMissionRewardSlotUI final : public View {
public:
    // `milestoneIndex` is an index into the lists of weekly milestones in GameConfig. `shownPoints` is the
    // number of points that the page shows.
    void UpdateData(size_t milestoneIndex, int shownPoints);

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
