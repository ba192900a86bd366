#include "screens/Screen.h"

namespace Orvanta {

namespace {

// What the cards of modes tell, at five moments.
class ModeClipSheet final : public Screen {};
REGISTER_COMPONENT(ModeClipSheet)

}  // namespace

}  // namespace Orvanta
