#pragma once

#include "lobby/runners/SkinSlotUI.h"

namespace Orvanta {

// A skin in the locker room. A press shows the skin's 3D model, whether the player owns the skin or not.
class LockerRoomSkinSlotUI final : public SkinSlotUI {
private:
    void OnClickSkin() override;
};

}  // namespace Orvanta
