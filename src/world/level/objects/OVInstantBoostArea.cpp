#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

// An area with an arrow. When runners enter the area, it boosts them in the direction of the arrow. At an
// angle of 0 degrees, the arrow points to the left.
class OVInstantBoostArea final : public PlatformObject, public IFromInteractionSave<UserInstantBoostSave> {
    void SetUserData(const UserInstantBoostSave& save) override {
        _angle = save.Angle + 180;
        Object().Find("Model")->SetLocalRotation(Quaternion::About({0, 0, 1}, _angle));
    }
    void OnTriggerEnter(Collider& other) override {
        Agent* agent = AgentOf(other);
        if (agent && IsSimulatedHere(*agent) && IsRaceRunning())
            BoostTrigger::StartBoost(
                {.Kind = BoostController::KindType::Instant, .Agent = *agent, .Angle = _angle});
    }

    float _angle = 0;
};
REGISTER_COMPONENT(OVInstantBoostArea)

}  // namespace Orvanta
