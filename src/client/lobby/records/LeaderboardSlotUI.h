#pragma once

#include "lobby/records/LeaderboardInfo.h"
#include "screens/Screen.h"

namespace Orvanta {

// A row of a map's leaderboard.
class LeaderboardSlotUI final : public View {
public:
    void SetRank(size_t rank) const;                 // 0 shows no rank
    void SetSlot(const LeaderboardInfo& run) const;  // shows everything but the rank
    // Shows a record with its rank. If the record has no user id, its name is shown as "-".
    void ShowRank(const commons::LeaderboardEntry& record, int rank) const;
    void EmptySlot() const;

private:
    Text _textNumber, _textName, _textTime;
    Image _imageCharacter;
    BIND(_textNumber, _textName, _textTime, _imageCharacter)
};

}  // namespace Orvanta
