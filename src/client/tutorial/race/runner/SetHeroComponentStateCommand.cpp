#include "animation/Animator.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Freezes the runner and its animation, or lets both continue.
class SetHeroComponentStateCommand final : public TutorialAction {
    void Do() override {
        OVHeroController* runner = OVHeroController::Local->Get();
        if (!runner) return;
        runner->SetEnabled(_state);
        runner->GetAnimator()->SetEnabled(_state);
    }

    bool _state = true;  // false freezes the runner
    TEMPLATE_FIELDS(_state)
};
REGISTER_COMPONENT(SetHeroComponentStateCommand)

}  // namespace Orvanta
