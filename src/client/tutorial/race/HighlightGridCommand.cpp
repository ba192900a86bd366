#include "data/effects/EffectData.h"
#include "data/tables/RowKey.h"
#include "presentation/UIManager.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/race/rivals/SpawnTarget.h"
#include "tutorial/race/screens/HighlightGridEffectUI.h"

namespace Orvanta {

// Shows some cells of the level: these are meant.
class HighlightGridCommand final : public TutorialCommand {
    void Execute() override {
        TutorialCommand::Execute();
        const OVHeroController* runner = OVHeroController::Local->Get();
        const EffectUIData* effect = DataManager::EffectUIData.Find(_uiEffectId.Value);
        if (runner && effect) {
            const Widget layer = UIManager::Instance().GetUILayer(UILayerType::Center);
            View::Create<HighlightGridEffectUI>(&layer.Object())
                .HighlightAtPosition(
                    _gridSize, _target->GetTargetPosition(runner->Object().Position()), effect->LifeTime);
        }
        SetIsCompleted(true);
    }

    RowKey<DataManager::EffectUIData> _uiEffectId{2};
    Ref<SpawnTarget> _target;
    Vector2Int _gridSize{1, 1};
    TEMPLATE_FIELDS(_uiEffectId, _target, _gridSize)
};
REGISTER_COMPONENT(HighlightGridCommand)

}  // namespace Orvanta
