#include "screens/AllWidgets.h"

namespace Orvanta {
REGISTER_COMPONENT(AllWidgets)
}  // namespace Orvanta
