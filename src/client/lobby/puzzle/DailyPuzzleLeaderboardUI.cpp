#include "lobby/puzzle/DailyPuzzleLeaderboardUI.h"

#include "account/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleLeaderboardUI)

void DailyPuzzleLeaderboardUI::ShowLeaderboard(const commons::MapEntry& puzzle) const {
    constexpr int noPlace = 0;
    const std::string& playerId = UserDataManager::Instance().UserData.UserId;
    int ownPlace = noPlace;
    for (int i = 0; i < int(_slots.size()); ++i) {
        const LeaderboardSlotUI& slot = *_slots[size_t(i)];
        const bool isSlotUsed = i < puzzle.leaderboard_size();
        slot.Object().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        const commons::LeaderboardEntry& run = puzzle.leaderboard(i);
        const int place = i + 1;
        slot.ShowRank(run, place);
        if (run.userid() == playerId) ownPlace = place;
    }
    const bool hasRuns = puzzle.leaderboard_size() > 0;
    _none.SetActive(!hasRuns);
    _ownSlot->Object().SetActive(hasRuns);
    _ownSlot->ShowRank(puzzle.myentry(), ownPlace);
}

}  // namespace Orvanta
