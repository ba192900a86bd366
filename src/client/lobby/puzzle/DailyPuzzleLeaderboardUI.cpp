#include "lobby/puzzle/DailyPuzzleLeaderboardUI.h"

#include "account/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleLeaderboardUI)

void DailyPuzzleLeaderboardUI::ShowLeaderboard(const commons::MapEntry& puzzle) const {
    const std::string& player = UserDataManager::Instance().UserData.UserId;
    const commons::LeaderboardEntry none;
    int ownPlace = 0;
    for (int i = 0; i < int(_slots.size()); ++i) {
        const bool isTaken = i < puzzle.leaderboard_size();
        const commons::LeaderboardEntry& run = isTaken ? puzzle.leaderboard(i) : none;
        _slots[size_t(i)]->Object().SetActive(isTaken);
        _slots[size_t(i)]->ShowRank(run, isTaken ? i + 1 : 0);
        if (isTaken && run.userid() == player) ownPlace = i + 1;
    }
    const bool hasRuns = puzzle.leaderboard_size() > 0;
    _none.SetActive(!hasRuns);
    _ownSlot->Object().SetActive(hasRuns);
    _ownSlot->ShowRank(puzzle.myentry(), ownPlace);
}

}  // namespace Orvanta
