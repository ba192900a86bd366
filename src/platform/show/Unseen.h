#pragma once

#include "show/Drawn.h"

namespace Orvanta {

// Hides the models of its object and all children while this component is enabled. The objects stay active.
class Unseen final : public Drawn<Unseen> {};

}  // namespace Orvanta
