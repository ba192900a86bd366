#include "lobby/room/RoomSetOptionBonusSlotUI.h"

#include <cmath>

#include "core/Text.h"
#include "data/room/RoomPerformance.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSetOptionBonusSlotUI)

void RoomSetOptionBonusSlotUI::Show(const RoomSetOptionData& set, int wanted, int members) const {
    _textName.Set(set.SetOptionName());
    _textCount.Set(Format("({0}/{1})", wanted, set.HeroIds.size()));
    _textBonus.Set(Format("+{0}%", RoomPerformance::Percent(RoomPerformance::BonusOfSet(set, wanted))));
    _panelDeactive.SetActive(members < wanted);
}

}  // namespace Orvanta
