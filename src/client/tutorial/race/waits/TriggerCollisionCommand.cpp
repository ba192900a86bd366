#include "level/objects/TriggerEvents.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Until the player's runner comes to the lesson area with this number.
class TriggerCollisionCommand final : public TutorialCommand, Listener<TutorialTriggerEvent> {
    void Execute() override {
        TutorialCommand::Execute();
        StartListening();
    }
    void Cancel() override {
        TutorialCommand::Cancel();
        StopListening();
    }
    void OnEvent(const TutorialTriggerEvent& event) override {
        if (event.TriggerNumber != _targetTriggerNumber) return;
        StopListening();
        SetIsCompleted(true);
    }

    int _targetTriggerNumber = 1;
    TEMPLATE_FIELDS(_targetTriggerNumber)
};
REGISTER_COMPONENT(TriggerCollisionCommand)

}  // namespace Orvanta
