#pragma once

#include "lobby/records/LeaderboardInfo.h"
#include "screens/Screen.h"

namespace Orvanta {

// A row of a map's leaderboard.
class LeaderboardSlotUI final : public View {
public:
    void SetRank(size_t rank) const;  // 0 shows no rank
    void SetSlot(const LeaderboardInfo& info) const;
    // An entry without a user id is shown with "-" as its name.
    void ShowRank(const commons::LeaderboardEntry& run, int place) const;
    void EmptySlot() const;

private:
    Text _textNumber, _textName, _textTime;
    Image _imageCharacter;
    BIND(_textNumber, _textName, _textTime, _imageCharacter)
};

}  // namespace Orvanta
