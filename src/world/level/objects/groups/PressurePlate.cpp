#include "collision/Collider.h"
#include "effects/OVNetworkEffect.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/groups/IPressureObject.h"
#include "level/objects/groups/Pressable.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A plate that presses its group while something heavy is on it: a runner, a creature, a block, or an effect
// such as a trap.
class PressurePlate final : public Pressable, public IFromInteractionSave<UserPressurePlateSave> {
    void SetUserData(const UserPressurePlateSave& save) override {
        SetGroup({Group::E::Switches, save.GroupID});
    }
    void OnTriggerStay(Collider& other) override {
        // Called in each tick of the contact, so the group stays pressed until the contact ends. A press of
        // only one tick would be too short: the next tick releases groups before it calls this function.
        constexpr int pressedTicks = 2;
        if (IsHeavy(other.Object())) Press(TickTimer::FromTicks(pressedTicks));
    }
    static bool IsHeavy(const GameObject& object) {
        if (const Agent* agent = object.Get<Agent>()) return !agent->IsDead();
        const OVNetworkEffect* effect = object.Get<OVNetworkEffect>();
        return effect ? effect->IsHeavy() : bool(object.Get<IPressureObject>());
    }
};
REGISTER_COMPONENT(PressurePlate)

}  // namespace Orvanta
