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
    void OnOther(const TutorialTriggerEvent& event) override {
        const auto wasThere = [&event](const auto& earlier) { return earlier.IsWanted(event); };
        if (const TriggerCollisionCommand* area = LastEarlier(wasThere)) TeachAgainFrom(*area);
    }
    void OnUpdate() override {
        const OVHeroController* runner = OVHeroController::Local->Get();
        const bool slips = _againOnWalls && IsWaiting() && runner &&
                           runner->MovementState == MovementStates::WallSliding && runner->Velocity().y < 0;
        const auto any = [](const auto&) { return true; };
        if (const TriggerCollisionCommand* area = slips ? LastEarlier(any) : nullptr) TeachAgainFrom(*area);
    }

    template <class Predicate>
    const TriggerCollisionCommand* LastEarlier(const Predicate& isMeant) const {
        const TriggerCollisionCommand* last = nullptr;
        for (const Component* command : Object().Components()) {
            if (command == this) break;
            const auto* area = dynamic_cast<const TriggerCollisionCommand*>(command);
            if (area && isMeant(*area)) last = area;
        }
        return last;
    }
    void TeachAgainFrom(const TriggerCollisionCommand& area) const {
        Object().GetInParents<TutorialScenario>()->GoOnAfter(area);
    }

    int _targetTriggerNumber = 1;
    bool _againOnWalls = false;  // also repeats commands if the runner slides down a wall
    TEMPLATE_FIELDS(_targetTriggerNumber, _againOnWalls)
};
REGISTER_COMPONENT(TriggerCollisionCommand)

}  // namespace Orvanta
