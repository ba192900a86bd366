#pragma once

#include "lobby/records/LeaderboardSlotUI.h"

namespace Orvanta {

// Shows today's fastest players, and below them the player's own result.
class DailyPuzzleLeaderboardUI final : public View {
public:
    void ShowLeaderboard(const commons::MapEntry& puzzle) const;

private:
    std::vector<Ref<LeaderboardSlotUI>> _slots;
    Ref<LeaderboardSlotUI> _ownSlot;
    Widget _noRuns;  // the text that is shown while no player has solved the puzzle
    BIND(_slots, _ownSlot, _noRuns)
};

}  // namespace Orvanta
