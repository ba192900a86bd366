#pragma once

#include "lobby/runners/SkinSlotUI.h"

namespace Orvanta {

// A skin on its hanger. A touch shows it, whoever's it is.
class LockerRoomSkinSlotUI final : public SkinSlotUI {
private:
    void OnClickSkin() override;
};

}  // namespace Orvanta
