#include "screens/Screen.h"

namespace Orvanta {

namespace {

// Shows the clips of all game modes at five moments.
class ModeClipSheet final : public Screen {};
REGISTER_COMPONENT(ModeClipSheet)

}  // namespace

}  // namespace Orvanta
