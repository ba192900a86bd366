/*
 * Registers the component, whose data is all in the header.
 */
#include "match/hud/OffScreenIndicator.h"

namespace Orvanta {

REGISTER_COMPONENT(OffScreenIndicator)

}  // namespace Orvanta
