#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "level/objects/SavePointManager.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A block that kills runners and creatures when they touch it.
class OVDeadArea final : public PlatformObject, public IFromInteractionSave<UserDeathBlockSave> {
    void SetUserData(const UserDeathBlockSave&) override {}
    void OnTriggerStay(Collider& other) override;
};
REGISTER_COMPONENT(OVDeadArea)

void OVDeadArea::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    if (agent && agent->HasStateAuthority() && !agent->IsDead() && IsRaceRunning())
        SavePointManager::Kill(*agent);
}

}  // namespace Orvanta
