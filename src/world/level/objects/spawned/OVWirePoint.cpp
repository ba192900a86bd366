#include <set>

#include "collision/Collider.h"
#include "level/older/Records.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// A point that makes runners shoot their wire. It has a direction, and only affects runners who pass it in
// this direction. They shoot once for each pass.
class OVWirePoint final : public NetworkBehaviour, public Older::IFromGridObjectSave<Older::WirePointSave> {
    void SetData(const Older::WirePointSave& save) override {
        IsMirrored = save.Direction == Older::WirePointDirection::Left;
    }
    void Spawned() override {
        if (IsMirrored) _icon->SetLocalScale({-1, 1, 1});
    }
    void OnTriggerStay(Collider& other) override {
        auto* hero = other.Object().Get<OVHeroController>();
        const bool isRaceRunning = OV::CurrentPhase() == GamePhase::Running;
        if (!hero || !IsSpawned() || !HasStateAuthority() || !isRaceRunning) return;
        const float input = hero->InputDirection().x;
        const float direction = input != 0 ? input : hero->Object().Forward().x;
        const bool hasRightDirection = IsMirrored ? direction < 0 : direction > 0;
        if (!hasRightDirection) return;
        const bool isNewPass = _passingPlayers.insert(hero->GetPlayerRef()).second;
        if (isNewPass) hero->ShootWire();
    }
    void OnTriggerExit(Collider& other) override {
        if (const auto* hero = other.Object().Get<OVHeroController>())
            _passingPlayers.erase(hero->GetPlayerRef());
    }

    Replicated<bool> IsMirrored{this, "IsMirrored"};  // true if the point is for runners who run to the left
    Ref<GameObject> _icon;
    TEMPLATE_FIELDS(_icon)

    std::set<PlayerRef> _passingPlayers;  // players at the point who have shot their wire
};
REGISTER_COMPONENT(OVWirePoint)

}  // namespace Orvanta
