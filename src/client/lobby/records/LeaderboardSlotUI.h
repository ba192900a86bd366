#pragma once

#include "lobby/records/LeaderboardInfo.h"
#include "screens/Screen.h"

namespace Orvanta {

// A row of a map's board.
class LeaderboardSlotUI final : public View {
public:
    void SetRank(size_t rank) const;  // 0 is none
    void SetSlot(const LeaderboardInfo& info) const;
    void ShowRank(const commons::LeaderboardEntry& run, int place) const;  // an empty one is nobody's
    void EmptySlot() const;

private:
    Text _textNumber, _textName, _textTime;
    Image _imageCharacter;
    BIND(_textNumber, _textName, _textTime, _imageCharacter)
};

}  // namespace Orvanta
