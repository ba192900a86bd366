#pragma once

#include "lobby/records/LeaderboardSlotUI.h"

namespace Orvanta {

// Who was the fastest today, and below them the player.
class DailyPuzzleLeaderboardUI final : public View {
public:
    void ShowLeaderboard(const commons::MapEntry& puzzle) const;

private:
    std::vector<Ref<LeaderboardSlotUI>> _slots;
    Ref<LeaderboardSlotUI> _ownSlot;
    Widget _none;  // says that nobody has done it yet
    BIND(_slots, _ownSlot, _none)
};

}  // namespace Orvanta
