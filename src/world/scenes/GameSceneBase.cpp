#include "scenes/GameSceneBase.h"

#include "core/Text.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

REGISTER_COMPONENT(GameSceneBase)

void GameSceneBase::ShowProgress(size_t done, size_t steps) {
    SceneProgressEvent::Trigger(Format("{0}%", 100 * done / steps), float(done) / float(steps));
}

}  // namespace Orvanta
