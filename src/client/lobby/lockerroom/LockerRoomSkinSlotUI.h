#pragma once

#include "lobby/runners/SkinSlotUI.h"

namespace Orvanta {

// A skin in the locker room. A press shows it, whether the player owns it or not.
class LockerRoomSkinSlotUI final : public SkinSlotUI {
private:
    void OnClickSkin() override;
};

}  // namespace Orvanta
