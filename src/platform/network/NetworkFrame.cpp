#include "network/NetworkFrame.h"

namespace Orvanta {

void ReceiveAndTick() {}
void RenderNetwork() {}

}  // namespace Orvanta
