#include "level/objects/TutorialTrigger.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialScenario.h"
#include "tutorial/race/waits/AwaitEventCommand.h"

namespace Orvanta {

// Until the player's runner comes to the lesson area with this number. Whoever is back at an earlier one of the same lesson is
// taught again from there on.
class TriggerCollisionCommand final : public AwaitEventCommand<TutorialTriggerEvent> {
    void Execute() override {
        TutorialTrigger::Get(_targetTriggerNumber);  // or the wait would never end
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
    bool _againOnWalls = false;  // also whoever slips down a wall
    TEMPLATE_FIELDS(_targetTriggerNumber, _againOnWalls)
};
REGISTER_COMPONENT(TriggerCollisionCommand)

}  // namespace Orvanta
