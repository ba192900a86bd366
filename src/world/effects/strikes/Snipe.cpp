#include <array>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/Aim.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A shot at the opponent with the best place in the race, at any distance. The effect is attached to this
// opponent instead of to the shooter. After "shot_delay" seconds, it hits all agents around the opponent, and
// destroys effects and obstacles there that are weaker than the shot.
class Snipe final : public OVNetworkEffect {
    void SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel, const SkillData* skill,
        std::optional<Vector3> worldPosition) override {
        const Agent* owner = root ? root->GetInParents<Agent>() : nullptr;
        _target = owner ? FindTarget(DataManager::EffectData[effectDataId], *owner) : nullptr;
        OVNetworkEffect::SetData(
            _target ? &_target->Object() : root, effectDataId, itemId, skillLevel, skill, worldPosition);
        LifeTimer = TickTimer::FromSeconds(Parameter("shot_delay"));
    }
    void Move() override {
        if (!_target || _target->IsDead()) return Finish(OVEffectState::Expired);
        if (!LifeTimer->ExpiredOrNotRunning()) return;
        HitAllAround(TableRow().Size);
        DestroyWeakerObjects(TableRow().Size);
        ShowHitAt(Object().Position());
        Finish(OVEffectState::Hit);
    }
    void DestroyWeakerObjects(Vector3 size) const {
        std::array<Ref<Collider>, 20> buffer;
        for (const Ref<Collider>& other :
            OverlapBox(Object().Position(), size * 0.5f, {"Effect", "TriggerBlock"}, buffer)) {
            auto* object = other ? other->Object().Get<IDestruction>() : nullptr;
            if (object && object->GetDestructionResult(*this)) object->OnDestruction();
        }
    }

    Ref<Agent> _target;
};
REGISTER_COMPONENT(Snipe)

}  // namespace Orvanta
