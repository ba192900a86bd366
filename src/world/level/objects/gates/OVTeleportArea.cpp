#include "level/format/InteractionSaves.h"
#include "level/objects/gates/Teleport.h"

namespace Orvanta {

// A teleport that is always open.
class OVTeleportArea final : public Teleport, public IFromInteractionSave<UserTeleportAreaSave> {
    void SetUserData(const UserTeleportAreaSave&) override {}
    void OnTriggerEnter(Collider& other) override { TryTeleport(other); }
};
REGISTER_COMPONENT(OVTeleportArea)

}  // namespace Orvanta
