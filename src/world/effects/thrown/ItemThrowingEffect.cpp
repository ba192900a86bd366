#include "data/effects/EffectData.h"
#include "effects/thrown/Lob.h"

namespace Orvanta {

// A projectile that flies in an arc, and spawns another effect where it lands. The skill's "move_speed"
// belongs to the spawned effect, so the projectile gets its speed from its own table row.
class ItemThrowingEffect final : public Lob {
    void Begin() override {
        Velocity = Direction() * TableRow().MoveSpeed;
        Face({Direction().x, 0});
    }
    bool OnHit(Agent&) override { return false; }
    void OnLanded() override { Finish(OVEffectState::Hit); }
    void End() override {
        if (EffectState == OVEffectState::Hit && HasStateAuthority()) SpawnNext(TableRow().EndEffectId);
    }
};
REGISTER_COMPONENT(ItemThrowingEffect)

}  // namespace Orvanta
