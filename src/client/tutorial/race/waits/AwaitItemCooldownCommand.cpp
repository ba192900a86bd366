#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AwaitItemCooldownCommand final : public LongTutorialAction {
    Task<> Do() override {
        const CancelToken cancel = WhileExecuted();
        co_await NextFrame(cancel);  // an item that was just used may not be cooling down yet
        const OVHeroController* runner = OVHeroController::Local->Get();
        const bool hasItem = runner && runner->FullItem();
        if (hasItem && runner->ItemSlots[0].State == NetworkedItemSlot::ItemSlotState::CoolDown)
            co_await Delay(runner->ItemCoolDownTimer->RemainingSeconds(), cancel);
    }
};
REGISTER_COMPONENT(AwaitItemCooldownCommand)

}  // namespace Orvanta
