#pragma once

#include "data/room/RoomData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The bonus for having a certain number of runners of the same set in the room.
class RoomSetOptionBonusSlotUI final : public View {
public:
    // Shows the bonus for `requiredMembers`, greyed out if fewer members live in the room.
    void Show(const RoomSetOptionData& set, int requiredMembers, int membersInRoom) const;

private:
    Text _textName, _textCount, _textBonus;
    Widget _panelDeactive;
    BIND(_textName, _textCount, _textBonus, _panelDeactive)
};

}  // namespace Orvanta
