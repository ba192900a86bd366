#include "effects/OVNetworkEffect.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "show/Visual.h"
#include "simulation/OV.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A storm that surrounds Veze until he lands. It hits each agent once on contact, and each of these hits
// makes Veze faster. After a delay, lightning hits all agents who are in the storm.
class VezeActiveSkillEffect final : public OVNetworkEffect {
    static constexpr float DrawnRadius = 3.5f;  // cells, at scale 1

    void AdjustLook() override {
        Object().SetLocalScale(Vector3::One() * (Parameter("hit_range_radius") / DrawnRadius));
        SetSkillMaterial(/*on=*/true);
    }
    void Begin() override {
        GiveBuffsToOwner();
        _lightningTimer = TickTimer::FromSeconds(_lightningDelay);
    }
    void Move() override {
        if (!_lightningTimer.Expired()) return;
        _lightningTimer = {};  // it strikes only once
        HitAllWithin(Parameter("hit_range_radius"));
    }
    bool OnHit(Agent& target) override {
        if (!HitOnce(target)) return false;
        GiveBuffsToOwner("stats.owner_buff_id", "stats.owner_buff_duration");
        return true;
    }
    void End() override {
        SetSkillMaterial(/*on=*/false);
        const GamePhase phase = OV::CurrentPhase();
        if (phase == GamePhase::Running || GameSceneManager::IsEditorScene()) ShowEndEffect();
    }

    void SetSkillMaterial(bool on) const {
        if (const Agent* owner = Owner())
            for (Visual* visual : owner->Object().GetAll<Visual>(Inactive::Include))
                visual->Set("_UseVezeSkill", on ? 1.f : 0.f);
    }

    TickTimer _lightningTimer;
    float _lightningDelay = 0.6f;  // seconds
    TEMPLATE_FIELDS(_lightningDelay)
};
REGISTER_COMPONENT(VezeActiveSkillEffect)

}  // namespace Orvanta
