#pragma once

#include "data/room/RoomData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The bonus for `wanted` members of a set. Greyed out until that many live in the room.
class RoomSetOptionBonusSlotUI final : public View {
public:
    void Show(const RoomSetOptionData& set, int wanted, int members) const;

private:
    Text _textName, _textCount, _textBonus;
    Widget _panelDeactive;
    BIND(_textName, _textCount, _textBonus, _panelDeactive)
};

}  // namespace Orvanta
