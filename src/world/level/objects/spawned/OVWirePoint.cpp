#include <set>

#include "collision/Collider.h"
#include "level/older/Records.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Makes a runner who passes it in its direction shoot the wire, once for each pass.
class OVWirePoint final : public NetworkBehaviour, public Older::IFromGridObjectSave<Older::WirePointSave> {
    void SetData(const Older::WirePointSave& save) override {
        IsMirrored = save.Direction == Older::WirePointDirection::Left;
    }
    void Spawned() override {
        if (IsMirrored) _icon->SetLocalScale({-1, 1, 1});
    }
    void OnTriggerStay(Collider& other) override {
        auto* hero = other.Object().Get<OVHeroController>();
        const bool isRunning = OV::CurrentPhase() == GamePhase::Running;
        if (!hero || !IsSpawned() || !HasStateAuthority() || !isRunning) return;
        const float input = hero->InputDirection().x, way = input != 0 ? input : hero->Object().Forward().x;
        const bool fits = IsMirrored ? way < 0 : way > 0;
        if (fits && _served.insert(hero->GetPlayerRef()).second) hero->ShootWire();
    }
    void OnTriggerExit(Collider& other) override {
        if (const auto* hero = other.Object().Get<OVHeroController>()) _served.erase(hero->GetPlayerRef());
    }

    Replicated<bool> IsMirrored{this, "IsMirrored"};  // for runners to the left, not to the right
    Ref<GameObject> _icon;
    TEMPLATE_FIELDS(_icon)

    std::set<PlayerRef> _served;
};
REGISTER_COMPONENT(OVWirePoint)

}  // namespace Orvanta
