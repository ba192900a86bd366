/*
 * Registers the component and takes its object's position as the center.
 */
#include "match/ranking/CheckPoint.h"

#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(CheckPoint)

Vector3 CheckPoint::Center() const {
    return Object().Position();
}

}  // namespace Orvanta
