#include "data/effects/EffectData.h"
#include "effects/thrown/Lob.h"

namespace Orvanta {

// Carries another effect through the air, which begins where it lands. Its skill is that effect's, so its own speed stands in
// its row.
class ItemThrowingEffect final : public Lob {
    void Begin() override {
        Velocity = Direction() * Row().MoveSpeed;
        Face({Direction().x, 0});
    }
    bool OnHit(Agent&) override { return false; }
    void OnLanded() override { Finish(OVEffectState::Hit); }
    void End() override {
        if (EffectState == OVEffectState::Hit && HasStateAuthority()) SpawnNext(Row().EndEffectId);
    }
};
REGISTER_COMPONENT(ItemThrowingEffect)

}  // namespace Orvanta
