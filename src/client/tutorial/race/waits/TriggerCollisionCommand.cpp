#include <algorithm>
#include <iterator>
#include <vector>

#include "level/objects/TutorialTrigger.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialScenario.h"
#include "tutorial/race/waits/AwaitEventCommand.h"

namespace Orvanta {

// Waits until the player's runner reaches the trigger area with this number. If the runner reaches another
// area of the same command set, the tutorial continues after that area. So it repeats commands if the runner
// has returned, and skips them if the runner has passed an area without touching it. If the runner has passed
// this area and reaches one of a later command set, the tutorial continues after this area.
class TriggerCollisionCommand final : public AwaitEventCommand<TutorialTriggerEvent> {
    void Execute() override {
        // The runner may have reached the area during an earlier command, and wouldn't enter it again.
        if (HasReachedArea()) return SetIsCompleted(true);
        AwaitEventCommand::Execute();
    }
    // Throws if there is no such area, because the wait would never end.
    bool HasReachedArea() const {
        const TutorialTrigger& area = TutorialTrigger::Get(_targetTriggerNumber);
        const OVHeroController* runner = OVHeroController::Local->Get();
        constexpr float maxDistance = 1;  // cell
        return runner && runner->Object().Position().x > area.Object().Position().x - maxDistance;
    }
    bool IsWanted(const TutorialTriggerEvent& event) const override {
        return event.TriggerNumber == _targetTriggerNumber;
    }
    void OnUnwantedEvent(const TutorialTriggerEvent& event) override {
        for (const TriggerCollisionCommand* command : CommandsOfSet())
            if (command->IsWanted(event)) return ContinueAfter(*command);
        // The area belongs to another command set. If it is a later one, the runner has passed this area.
        if (HasReachedArea()) ContinueAfter(*this);
    }
    void OnUpdate() override {
        if (!_againOnWalls || !IsWaiting() || !IsSlidingDownWall()) return;
        const std::vector<TriggerCollisionCommand*> commands = CommandsOfSet();
        const auto self = std::ranges::find(commands, this);
        if (self != commands.begin()) ContinueAfter(**std::prev(self));
    }
    static bool IsSlidingDownWall() {
        const OVHeroController* runner = OVHeroController::Local->Get();
        return runner && runner->MovementState == MovementStates::WallSliding && runner->Velocity().y < 0;
    }

    std::vector<TriggerCollisionCommand*> CommandsOfSet() const {
        return Object().GetAll<TriggerCollisionCommand>();
    }
    void ContinueAfter(const TriggerCollisionCommand& command) const {
        Object().GetInParents<TutorialScenario>()->ContinueAfter(command);
    }

    int _targetTriggerNumber = 1;
    bool _againOnWalls = false;  // also repeats commands if the runner slides down a wall
    TEMPLATE_FIELDS(_targetTriggerNumber, _againOnWalls)
};
REGISTER_COMPONENT(TriggerCollisionCommand)

}  // namespace Orvanta
