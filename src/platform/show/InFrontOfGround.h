#pragma once

#include "objects/Component.h"

namespace Orvanta {

// The models of its object and all children are drawn in front of the ground. Otherwise the face of a runner
// who leans against a wall would be hidden inside it.
class InFrontOfGround final : public Component {};

}  // namespace Orvanta
