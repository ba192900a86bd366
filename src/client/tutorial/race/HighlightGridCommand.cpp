/*
 * Marks a block of cells for a limited time, at a position that a SpawnTarget derives from the
 * runner's. Without a runner there is no source position, so nothing is shown.
 */
#include "presentation/UIManager.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/SpawnTarget.h"
#include "tutorial/race/screens/HighlightGridEffectUI.h"

namespace Orvanta {

// Highlights some cells of the level.
class HighlightGridCommand final : public TutorialAction {
    void Do() override {
        const OVHeroController* runner = OVHeroController::Local->Get();
        if (!runner) return;
        // The position is computed once, so the highlight's place doesn't follow the runner
        // afterwards.
        const Vector3 position = _target->GetTargetPosition(runner->Object().Position());
        const Widget layer = UIManager::Instance().GetUILayer(UILayerType::Center);
        View::Create<HighlightGridEffectUI>(&layer.Object())
            .HighlightAtPosition(_gridSize, position, _lifeTime);
    }

    float _lifeTime = 8;  // seconds
    Ref<SpawnTarget> _target;
    Vector2Int _gridSize{1, 1};
    TEMPLATE_FIELDS(_lifeTime, _target, _gridSize)
};
REGISTER_COMPONENT(HighlightGridCommand)

}  // namespace Orvanta
