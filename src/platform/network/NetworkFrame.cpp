#include "network/NetworkFrame.h"

#include "collision/ContactPass.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

void ReceivePacketsAndTick() {
    NetworkRunner* runner = NetworkRunner::Current();
    if (runner && !runner->IsShutdown()) return runner->RunFrame();
    RunContactPass();  // without a session there are no ticks, so collisions are reported once a frame
}

void RenderNetworkedObjects() {
    if (NetworkRunner* runner = NetworkRunner::Current()) runner->Render();
}

}  // namespace Orvanta
