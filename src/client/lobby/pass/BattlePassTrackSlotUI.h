#pragma once

#include <map>

#include "lobby/pass/BattlePassRewardSlotUI.h"
#include "lobby/pass/BattlePassSkipPanel.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A step of the track, with the reward for each tier.
class BattlePassTrackSlotUI final : public View {
public:
    using Record = BattlePassTrackSlotData;
    void ApplyData(const BattlePassTrackSlotData& step);

private:
    void ShowRewards(const std::vector<BattlePassRewardData>& rewards) const;

    Text _txtStep;
    std::map<BattlePassType, Ref<BattlePassRewardSlotUI>> _rewardSlotMap;
    Ref<BattlePassRewardSlotUI> _singleRewardSlot;  // for steps with only one reward
    Ref<BattlePassSkipPanel> _skipPanel;
    BIND(_txtStep, _rewardSlotMap, _singleRewardSlot, _skipPanel)
};

class BattlePassTrackScrollListUI final : public OVScrollListUI<BattlePassTrackSlotUI> {
public:
    // Scrolls to the first step with a reward to claim, or else to the last step reached.
    void MoveToCurrentSlot();
};

}  // namespace Orvanta
