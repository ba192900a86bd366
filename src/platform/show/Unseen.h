#pragma once

#include "show/Drawn.h"

namespace Orvanta {

// While it is enabled, no model is drawn that hangs on its object. Whatever else these objects do goes on.
class Unseen final : public Drawn<Unseen> {};

}  // namespace Orvanta
