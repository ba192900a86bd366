#pragma once

#include "show/Drawn.h"

namespace Orvanta {

// While this component is enabled, the models of its object and all children aren't drawn. The objects stay
// active.
class Unseen final : public Drawn<Unseen> {};

}  // namespace Orvanta
