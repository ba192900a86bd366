/*
 * Registers a component that has no fields or behaviour of its own.
 */
#include "show/InFrontOfGround.h"

#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(InFrontOfGround)

}  // namespace Orvanta
