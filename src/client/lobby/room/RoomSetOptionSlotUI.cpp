/*
 * Turns a set and a group of runners into the texts of a row, and opens the set's description on a
 * click. The constructor derives BonusRate from MemberCount, so MemberCount must stay declared
 * before it. Callers may change BonusRate afterwards, because the texts are built only when the
 * row is filled.
 */
#include "lobby/room/RoomSetOptionSlotUI.h"

#include <cmath>

#include "core/Text.h"
#include "lobby/room/RoomPopUpSetOptions.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSetOptionSlotUI)
REGISTER_COMPONENT(RoomSetOptionListUI)

RoomSetOptionSlotData::RoomSetOptionSlotData(
    const RoomSetOptionData& set, const std::vector<RoomRunner>& runnersInRoom)
    : RunnerSet(&set),
      MemberCount(RoomPerformance::CountMembers(set, runnersInRoom)),
      BonusRate(RoomPerformance::BonusOfSet(set, MemberCount)),
      PerformanceWithoutBonus(RoomPerformance::Base(runnersInRoom)) {}

std::string RoomSetOptionSlotData::NameText() const {
    const std::string setName = RunnerSet->SetOptionName();
    return Format("{0} ({1}/{2})", setName, MemberCount, RunnerSet->HeroIds.size());
}

std::string RoomSetOptionSlotData::BonusText() const {
    if (BonusRate <= 0) return "";
    // Rounded up: a performance of 115 with a rate of 0.1 gives 11.5, shown as "+12(10%)".
    const int bonus = int(std::ceil(PerformanceWithoutBonus * BonusRate));
    return Format("+{0}({1}%)", bonus, RoomPerformance::Percent(BonusRate));
}

void RoomSetOptionSlotUI::OnCreated() {
    _btnSet.Clicked().Add([this] { RoomPopUpSetOptions::Open(_setOptionId); });
}

void RoomSetOptionSlotUI::ApplyData(const RoomSetOptionSlotData& data) {
    _setOptionId = data.RunnerSet->ID;
    _textSetOptionName.Set(data.NameText());
    _textBonus.Set(data.BonusText());
}

}  // namespace Orvanta
