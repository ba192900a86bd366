/*
 * Spreads a puzzle's leaderboard entries over a fixed set of slots and notes the player's own rank
 * on the way for the separate row.
 */
#include "lobby/puzzle/DailyPuzzleLeaderboardUI.h"

#include "account/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleLeaderboardUI)

void DailyPuzzleLeaderboardUI::ShowLeaderboard(const commons::MapEntry& puzzle) const {
    const std::string& playerId = UserDataManager::Instance().UserData.UserId;
    int ownRank = 0;  // stays 0 if the player isn't among the fastest
    // Runs over the slots, not the entries: with 5 slots and 3 entries, the last two slots are
    // hidden. Entries beyond the last slot are neither shown nor searched for the player.
    for (int i = 0; i < int(_slots.size()); ++i) {
        const LeaderboardSlotUI& slot = *_slots[size_t(i)];
        const bool isSlotUsed = i < puzzle.leaderboard_size();
        slot.Object().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        const commons::LeaderboardEntry& run = puzzle.leaderboard(i);
        const int rank = i + 1;
        slot.ShowRank(run, rank);
        if (run.userid() == playerId) ownRank = rank;
    }
    const bool hasRuns = puzzle.leaderboard_size() > 0;
    _noRuns.SetActive(!hasRuns);
    _ownSlot->Object().SetActive(hasRuns);
    _ownSlot->ShowRank(puzzle.myentry(), ownRank);  // shows "-" for a missing name or rank
}

}  // namespace Orvanta
