#include "lobby/room/RoomSetOptionSlotUI.h"

#include <cmath>

#include "core/Text.h"
#include "lobby/room/RoomPopUpSetOptions.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSetOptionSlotUI)
REGISTER_COMPONENT(RoomSetOptionListUI)

// `Rate` is the bonus for the set's members, as a fraction of `Base`. `Base` is the performance of all the
// runners without bonuses.
RoomSetOptionSlotData::RoomSetOptionSlotData(
    const RoomSetOptionData& set, const std::vector<RoomRunner>& runners)
    : Set(&set),
      Members(RoomPerformance::CountMembers(set, runners)),
      Rate(RoomPerformance::BonusOfSet(set, Members)),
      Base(RoomPerformance::Base(runners)) {}

std::string RoomSetOptionSlotData::NameText() const {
    return Format("{0} ({1}/{2})", Set->SetOptionName(), Members, Set->HeroIds.size());
}

std::string RoomSetOptionSlotData::BonusText() const {
    if (Rate <= 0) return "";
    const int bonus = int(std::ceil(Base * Rate));
    return Format("+{0}({1}%)", bonus, RoomPerformance::Percent(Rate));
}

void RoomSetOptionSlotUI::OnCreated() {
    _btnSet.Clicked().Add([this] { RoomPopUpSetOptions::Open(_setOptionId); });
}

void RoomSetOptionSlotUI::ApplyData(const RoomSetOptionSlotData& data) {
    _setOptionId = data.Set->ID;
    _textSetOptionName.Set(data.NameText());
    _textBonus.Set(data.BonusText());
}

}  // namespace Orvanta
