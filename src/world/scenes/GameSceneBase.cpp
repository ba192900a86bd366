/*
 * Turns a count of finished steps into progress for the loading screen.
 */
#include "scenes/GameSceneBase.h"

#include "core/Text.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

REGISTER_COMPONENT(GameSceneBase)

void GameSceneBase::ShowProgress(size_t doneSteps, size_t allSteps) {
    // Multiplies before the integer division, which rounds down: 3 of 8 steps give 37. allSteps
    // must not be 0.
    const size_t percent = 100 * doneSteps / allSteps;
    SceneProgressEvent::Trigger(Format("{0}%", percent), float(doneSteps) / float(allSteps));
}

}  // namespace Orvanta
