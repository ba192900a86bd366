#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Ground never covers what hangs on its object, or a runner who leans against a wall would have his face inside.
class InFrontOfGround final : public Component {};

}  // namespace Orvanta
