/*
 * Registers the components that hold the sizes of level pieces.
 */
#include "level/spawner/LevelObject.h"

namespace Orvanta {

REGISTER_COMPONENT(TileBlock)
REGISTER_COMPONENT(WireArea)
REGISTER_COMPONENT(JumpArea)
REGISTER_COMPONENT(Decoration)

}  // namespace Orvanta
