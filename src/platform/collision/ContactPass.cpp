#include "collision/ContactPass.h"

namespace Orvanta {

void RunContactPass() {}

}  // namespace Orvanta
