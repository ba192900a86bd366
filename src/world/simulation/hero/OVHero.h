#pragma once

#include "simulation/actor/OVObject.h"

namespace Orvanta {

// The actor of a hero: knows which skill a press uses.
class OVHero final : public OVObject {};

}  // namespace Orvanta
