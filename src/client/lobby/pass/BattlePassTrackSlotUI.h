#pragma once

#include <map>

#include "lobby/pass/BattlePassRewardSlotUI.h"
#include "lobby/pass/BattlePassSkipPanel.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A step of the track, with what each tier gets there.
class BattlePassTrackSlotUI final : public View {
public:
    using Record = BattlePassTrackSlotData;
    void ApplyData(const BattlePassTrackSlotData& step);

private:
    Text _txtStep;
    std::map<BattlePassType, Ref<BattlePassRewardSlotUI>> _rewardSlotMap;
    Ref<BattlePassRewardSlotUI> _singleRewardSlot;  // for a step that has only one
    Ref<BattlePassSkipPanel> _skipPanel;
    BIND(_txtStep, _rewardSlotMap, _singleRewardSlot, _skipPanel)
};

class BattlePassTrackScrollListUI final : public OVScrollListUI<BattlePassTrackSlotUI> {
public:
    // What waits for the player, or else the step reached.
    void MoveToCurrentSlot();
};

}  // namespace Orvanta
