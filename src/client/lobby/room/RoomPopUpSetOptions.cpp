#include "lobby/room/RoomPopUpSetOptions.h"

#include "lobby/room/PlayersRoom.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomPopUpSetOptions)

void RoomPopUpSetOptions::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RoomPopUpSetOptions>(); });
}

void RoomPopUpSetOptions::Open(int setOptionId) {
    RoomPopUpSetOptions* popup = UIManager::Instance().OpenUI<RoomPopUpSetOptions>();
    if (!popup) return;
    std::vector<RoomSetOptionSlotData> sets;
    for (const auto& [id, set] : DataManager::RoomSetOptionData)
        sets.emplace_back(set, PlayersRoom::Residents());
    if (!setOptionId && !sets.empty()) setOptionId = sets.front().Set->ID;
    popup->_setOptionList->SetData(std::move(sets));
    popup->SelectSetOption(setOptionId);
}

void RoomPopUpSetOptions::SelectSetOption(int setOptionId) {
    const RoomSetOptionData* set = DataManager::RoomSetOptionData.Find(setOptionId);
    if (!set) return;
    const std::vector<RoomRunner> residents = PlayersRoom::Residents();
    const int members = RoomPerformance::CountMembers(*set, residents);
    _textSetOptionName.Set(set->SetOptionName());
    for (size_t i = 0; i < _runnerSlots.size(); ++i) {
        const bool isMember = i < set->HeroIds.size();
        _runnerSlots[i]->Self().SetActive(isMember);
        if (!isMember) continue;
        const int id = set->HeroIds[i];
        _runnerSlots[i]->Show(id, std::ranges::count(residents, id, &RoomRunner::HeroId) > 0);
    }
    for (size_t i = 0; i < _bonusSlots.size(); ++i) {
        const bool exists = i < set->PerformanceRates.size();
        _bonusSlots[i]->Self().SetActive(exists);
        if (exists) _bonusSlots[i]->Show(*set, int(i) + 2, members);
    }
}

}  // namespace Orvanta
