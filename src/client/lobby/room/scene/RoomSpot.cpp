/*
 * Passes the start and end of a spot's use to the Visual found among its parents, if there is one.
 */
#include "lobby/room/scene/RoomSpot.h"

#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomFurniture)
REGISTER_COMPONENT(RoomSpot)

void RoomSpot::StartFurnitureAnimation() {
    if (Visual* furniture = Object().GetInParents<Visual>()) furniture->Set("usedFrom", furniture->Age());
}

void RoomSpot::Leave() {
    constexpr float notInUse = -1;
    // Makes IsFree true again, so RandomFreeSpot can offer this spot.
    _user = nullptr;
    if (Visual* furniture = Object().GetInParents<Visual>()) furniture->Set("usedFrom", notInUse);
}

}  // namespace Orvanta
