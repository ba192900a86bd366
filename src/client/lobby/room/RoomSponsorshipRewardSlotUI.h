#pragma once

#include "data/room/SponsorshipData.h"
#include "lobby/rewards/ContentSlotUI.h"

namespace Orvanta {

// What a sponsor adds for a room that is worth so much. Pale until it is.
class RoomSponsorshipRewardSlotUI final : public View {
public:
    void Show(const SponsorshipRewardData& reward, float performance) const;

private:
    Text _textUnlockValue;
    Widget _panelDeactive;
    std::vector<Ref<ContentSlotUI>> _subRewardSlots;
    BIND(_textUnlockValue, _panelDeactive, _subRewardSlots)
};

}  // namespace Orvanta
