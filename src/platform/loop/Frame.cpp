/*
 * Calls the subsystems in a fixed order, starting with the clock that later steps read.
 */
#include "loop/Frame.h"

#include "core/Clock.h"
#include "network/NetworkFrame.h"
#include "objects/Lifecycle.h"
#include "tasks/TaskLoop.h"
#include "view/CameraRig.h"

namespace Orvanta {

void RunFrame(double seconds) {
    Time().Advance(seconds);
    ReceivePacketsAndTick();
    ObjectLifecycle().Update();
    Tasks().Resume();
    RenderNetworkedObjects();
    ObjectLifecycle().LateUpdate();
    Cameras().Update(Time().UnscaledDelta());
    Tasks().ResumeAtEndOfFrame();
    // Comes last, since code that ran earlier in the frame may still use components it has
    // destroyed.
    ObjectLifecycle().DestroyMarked();
}

}  // namespace Orvanta
