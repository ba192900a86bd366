#include <set>

#include "collision/Collider.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

enum class WirePointDirection { Left, Right };

// Shoots the wire of whoever runs through it in its direction, once until he has left it.
class OVWirePoint final : public NetworkBehaviour {
    void OnTriggerStay(Collider& other) override {
        auto* hero = other.Object().Get<OVHeroController>();
        const bool isRunning = OV::CurrentPhase() == GamePhase::Running;
        if (!hero || !IsSpawned() || !HasStateAuthority() || !isRunning) return;
        const float input = hero->InputDirection().x, way = input != 0 ? input : hero->Object().Forward().x;
        const bool fits = _direction == WirePointDirection::Left ? way < 0 : way > 0;
        if (fits && _served.insert(hero->GetPlayerRef()).second) hero->ShootWire();
    }
    void OnTriggerExit(Collider& other) override {
        if (const auto* hero = other.Object().Get<OVHeroController>()) _served.erase(hero->GetPlayerRef());
    }

    WirePointDirection _direction = WirePointDirection::Right;
    TEMPLATE_FIELDS(_direction)

    std::set<PlayerRef> _served;
};
REGISTER_COMPONENT(OVWirePoint)

}  // namespace Orvanta
