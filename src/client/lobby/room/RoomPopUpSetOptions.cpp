/*
 * Shows all sets in a list and describes one of them by its members and its bonus steps. Open is
 * the way in: it opens the popup, fills the list and then selects a set, which fills the member
 * and bonus slots. Both kinds of slots are compared with the runners who live in the room now, not
 * with a line-up that is still being edited.
 */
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
    // FirstSet is a placeholder that is replaced by the id of the first set in the table. This has
    // to happen before the list is moved away in the next statement.
    if (setOptionId == FirstSet && !sets.empty()) setOptionId = sets.front().RunnerSet->ID;
    popup->_setOptionList->SetData(std::move(sets));
    popup->SelectSetOption(setOptionId);
}

void RoomPopUpSetOptions::SelectSetOption(int setOptionId) {
    const RoomSetOptionData* set = DataManager::RoomSetOptionData.Find(setOptionId);
    // An unknown id leaves the description as it was.
    if (!set) return;
    _textSetOptionName.Set(set->SetOptionName());
    ShowMembers(*set);
    ShowBonuses(*set);
}

// Shows the runners who belong to the set. Those who don't live in the room are shown as locked.
void RoomPopUpSetOptions::ShowMembers(const RoomSetOptionData& set) const {
    const std::vector<RoomRunner> residents = PlayersRoom::Residents();
    // Surplus slots are hidden: a set of three runners uses the first three slots. Members beyond
    // the number of slots aren't shown.
    for (size_t i = 0; i < _runnerSlots.size(); ++i) {
        const bool isSlotUsed = i < set.HeroIds.size();
        _runnerSlots[i]->Self().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        const int heroId = set.HeroIds[i];
        const bool livesInRoom = std::ranges::count(residents, heroId, &RoomRunner::HeroId) > 0;
        _runnerSlots[i]->Show(heroId, livesInRoom);
    }
}

// Shows the bonuses that the set brings: one for two members in the room, one for three, and so on.
void RoomPopUpSetOptions::ShowBonuses(const RoomSetOptionData& set) const {
    const int membersInRoom = RoomPerformance::CountMembers(set, PlayersRoom::Residents());
    for (size_t i = 0; i < _bonusSlots.size(); ++i) {
        const bool isSlotUsed = i < set.PerformanceRates.size();
        _bonusSlots[i]->Self().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        // The index in PerformanceRates starts at the smallest group that earns a bonus. With a
        // minimum of two, index 0 needs two members and index 1 needs three.
        const int requiredMembers = RoomPerformance::MinMembers + int(i);
        _bonusSlots[i]->Show(set, requiredMembers, membersInRoom);
    }
}

}  // namespace Orvanta
