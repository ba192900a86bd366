/*
 * Reports a pressed skin as a ChangeSkin event; a slot without a skin reports nothing.
 */
#include "lobby/lockerroom/LockerRoomSkinSlotUI.h"

namespace Orvanta {

REGISTER_COMPONENT(LockerRoomSkinSlotUI)

void LockerRoomSkinSlotUI::OnClickSkin() {
    if (Skin()) RunnerUIEvent::Trigger(RunnerUIEvent::E::ChangeSkin, Skin()->HeroId, Skin()->ID);
}

}  // namespace Orvanta
