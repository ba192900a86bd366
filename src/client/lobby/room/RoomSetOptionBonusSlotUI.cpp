/*
 * Describes one bonus step of a set, with the rate for `requiredMembers` and not for the runners
 * present. `membersInRoom` only decides whether the step is greyed out.
 */
#include "lobby/room/RoomSetOptionBonusSlotUI.h"

#include "core/Text.h"
#include "data/room/RoomPerformance.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSetOptionBonusSlotUI)

void RoomSetOptionBonusSlotUI::Show(
    const RoomSetOptionData& set, int requiredMembers, int membersInRoom) const {
    const float rate = RoomPerformance::BonusOfSet(set, requiredMembers);
    _textName.Set(set.SetOptionName());
    // The second number is the size of the whole set, such as (2/5).
    _textCount.Set(Format("({0}/{1})", requiredMembers, set.HeroIds.size()));
    _textBonus.Set(Format("+{0}%", RoomPerformance::Percent(rate)));
    _panelDeactive.SetActive(membersInRoom < requiredMembers);
}

}  // namespace Orvanta
