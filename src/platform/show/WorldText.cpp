#include "show/WorldText.h"

namespace Orvanta {

REGISTER_COMPONENT(WorldText)

}  // namespace Orvanta
