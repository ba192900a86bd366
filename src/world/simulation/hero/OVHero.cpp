#include "simulation/hero/OVHero.h"

namespace Orvanta {

REGISTER_COMPONENT(OVHero)

}  // namespace Orvanta
