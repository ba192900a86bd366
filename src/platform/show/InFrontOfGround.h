#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Makes the window draw the models of this component's object and all children in front of the ground, which
// includes walls. Otherwise the face of a runner who leans against a wall would be hidden inside the wall.
class InFrontOfGround final : public Component {};

}  // namespace Orvanta
