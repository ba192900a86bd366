#include "loop/Frame.h"

#include "core/Clock.h"
#include "network/NetworkFrame.h"
#include "objects/Lifecycle.h"
#include "tasks/TaskLoop.h"
#include "view/CameraRig.h"

namespace Orvanta {

void RunFrame(double seconds) {
    Time().Advance(seconds);
    ReceiveAndTick();
    ObjectSteps().Update();
    Tasks().Resume();
    RenderNetwork();
    ObjectSteps().LateUpdate();
    Cameras().Update(Time().UnscaledDelta());
    Tasks().ResumeAtEndOfFrame();
    ObjectSteps().DestroyMarked();
}

}  // namespace Orvanta
