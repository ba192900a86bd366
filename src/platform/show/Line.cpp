#include "show/Line.h"

namespace Orvanta {

REGISTER_COMPONENT(Line)

}  // namespace Orvanta
