/*
 * Met when the scene type that the observer recorded at its last notification equals
 * `_targetScene`. Loading a different type makes it unmet again.
 */
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/SceneInitObserver.h"

namespace Orvanta {

class SceneInitCondition final : public TutorialConditionOf<SceneInitObserver> {
    bool CheckCondition(const SceneInitObserver& observer) override {
        return observer.CurrentInitScene() == _targetScene;
    }

    SceneType _targetScene{};
    TEMPLATE_FIELDS(_targetScene)
};
REGISTER_COMPONENT(SceneInitCondition)

}  // namespace Orvanta
