#include "simulation/wire/WireAbility.h"

namespace Orvanta {

REGISTER_COMPONENT(WireAbility)

}  // namespace Orvanta
