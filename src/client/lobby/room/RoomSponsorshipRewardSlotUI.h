#pragma once

#include "data/room/SponsorshipData.h"
#include "lobby/rewards/ContentSlotUI.h"

namespace Orvanta {

// Shows the rewards that a sponsorship brings if the room has at least a certain performance. The slot is
// greyed out while the room's performance is lower.
class RoomSponsorshipRewardSlotUI final : public View {
public:
    void Show(const SponsorshipRewardData& rewards, float performance) const;

private:
    Text _textUnlockValue;
    Widget _panelDeactive;
    std::vector<Ref<ContentSlotUI>> _subRewardSlots;
    BIND(_textUnlockValue, _panelDeactive, _subRewardSlots)
};

}  // namespace Orvanta
