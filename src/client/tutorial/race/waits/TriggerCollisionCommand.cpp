#include "level/objects/TutorialTrigger.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialScenario.h"
#include "tutorial/race/waits/AwaitEventCommand.h"

namespace Orvanta {

// Waits until the player's runner reaches the trigger area with this number. If the runner returns to an
// earlier area of the same command set, the tutorial repeats the commands after that area.
class TriggerCollisionCommand final : public AwaitEventCommand<TutorialTriggerEvent> {
    void Execute() override {
        // Throws if there is no such area, because the wait would never end.
        TutorialTrigger::Get(_targetTriggerNumber);
        AwaitEventCommand::Execute();
    }
    bool IsWanted(const TutorialTriggerEvent& event) const override {
        return event.TriggerNumber == _targetTriggerNumber;
    }
    void OnUnwantedEvent(const TutorialTriggerEvent& event) override {
        const auto waitsForThisArea = [&event](const auto& command) { return command.IsWanted(event); };
        if (const TriggerCollisionCommand* area = FindLastEarlier(waitsForThisArea))
            RepeatCommandsAfter(*area);
    }
    void OnUpdate() override {
        if (!_againOnWalls || !IsWaiting() || !IsSlidingDownWall()) return;
        const auto anyArea = [](const auto&) { return true; };
        if (const TriggerCollisionCommand* area = FindLastEarlier(anyArea)) RepeatCommandsAfter(*area);
    }
    static bool IsSlidingDownWall() {
        const OVHeroController* runner = OVHeroController::Local->Get();
        return runner && runner->MovementState == MovementStates::WallSliding && runner->Velocity().y < 0;
    }

    // Returns the last TriggerCollisionCommand before this command for which `matches` returns true. Null if
    // there is none.
    template <class Predicate>
    const TriggerCollisionCommand* FindLastEarlier(const Predicate& matches) const {
        const TriggerCollisionCommand* last = nullptr;
        for (const Component* component : Object().Components()) {
            if (component == this) break;
            const auto* command = dynamic_cast<const TriggerCollisionCommand*>(component);
            if (command && matches(*command)) last = command;
        }
        return last;
    }
    void RepeatCommandsAfter(const TriggerCollisionCommand& area) const {
        Object().GetInParents<TutorialScenario>()->ContinueAfter(area);
    }

    int _targetTriggerNumber = 1;
    bool _againOnWalls = false;  // also repeats commands if the runner slides down a wall
    TEMPLATE_FIELDS(_targetTriggerNumber, _againOnWalls)
};
REGISTER_COMPONENT(TriggerCollisionCommand)

}  // namespace Orvanta
