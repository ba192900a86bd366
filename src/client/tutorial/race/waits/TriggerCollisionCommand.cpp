#include "level/objects/TutorialTrigger.h"
#include "tutorial/race/waits/AwaitEventCommand.h"

namespace Orvanta {

// Until the player's runner comes to the lesson area with this number.
class TriggerCollisionCommand final : public AwaitEventCommand<TutorialTriggerEvent> {
    void Execute() override {
        TutorialTrigger::Get(_targetTriggerNumber);  // or he would wait for ever
        AwaitEventCommand::Execute();
    }
    bool IsWanted(const TutorialTriggerEvent& event) const override {
        return event.TriggerNumber == _targetTriggerNumber;
    }

    int _targetTriggerNumber = 1;
    TEMPLATE_FIELDS(_targetTriggerNumber)
};
REGISTER_COMPONENT(TriggerCollisionCommand)

}  // namespace Orvanta
