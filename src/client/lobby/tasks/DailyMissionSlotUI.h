#pragma once

#include "data/rewards/ContentType.h"
#include "lobby/tasks/MissionSlotUIBase.h"

namespace Orvanta {

// A mission of the day, with the gold and experience that it brings.
class DailyMissionSlotUI final : public MissionSlotUIBase {
public:
    void ApplyData(const MissionSlotData& mission) override;

private:
    std::vector<std::string> PresentedRewards() const override;

    void ShowReward(ContentType type, const Image& icon, const Text& amount) const;

    Image _imgGoldReward, _imgAccountExpReward;
    Text _txtGoldReward, _txtAccountExpReward;
    BIND(_imgGoldReward, _imgAccountExpReward, _txtGoldReward, _txtAccountExpReward)
};

}  // namespace Orvanta
