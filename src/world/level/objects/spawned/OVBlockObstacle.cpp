/*
 * Two ways of breaking end in the same Disappear: OnHit for agents, OnDestruction for effects that
 * GetDestructionResult accepts. IsDestroyedByEffect records which way it was, so that
 * OnDisappeared shows its text only for an effect.
 */
#include "collision/Collider.h"
#include "data/localization/LocalizationManager.h"
#include "effects/destruction/IDestruction.h"
#include "effects/status/HurtByTouch.h"
#include "level/objects/spawned/OVOnHitboxBase.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A crate that breaks when an agent runs into it. The agent stumbles. Strong effects break the crate too.
class OVBlockObstacle final : public OVOnHitboxBase, public IDestruction {
    Replicated<bool> IsDestroyedByEffect{this, "IsDestroyedByEffect"};

    bool OnHit(Agent& agent) override {
        // Clears what an earlier break by an effect left behind. Otherwise the text would also
        // appear when an agent runs into the respawned crate.
        IsDestroyedByEffect = false;
        StumbleOverObstacle(agent);
        return true;
    }
    void OnTriggerStay(Collider& other) override {
        const IDestruction* effect = other.Object().Get<IDestruction>();
        const bool isCrate = other.Object().Get<OVBlockObstacle>();  // crates don't break each other
        const bool isDestroyed = IsSpawned() && effect && !isCrate && GetDestructionResult(*effect);
        // Contacts that don't break the crate go on to the base class, which would otherwise never
        // call OnHit for agents.
        if (isDestroyed)
            OnDestruction();
        else
            OVOnHitboxBase::OnTriggerStay(other);
    }
    const SkillDestructionData* GetDestructionData() const override {
        return DataManager::SkillDestructionData.Find(DestructionType::A);
    }
    void OnDestruction() override {
        // The contact lasts for many ticks, so without IsActivated each one would restart the
        // respawn timer.
        if (!HasStateAuthority() || !IsActivated()) return;
        IsDestroyedByEffect = true;
        Disappear();
    }
    void OnDisappeared() override {
        constexpr Color red{1, 0, 0, 1};
        constexpr float textDuration = 1;  // seconds
        if (IsDestroyedByEffect)
            WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, Object().Position(),
                LocalizationManager::Get("object_break"), red, textDuration);
    }
};
REGISTER_COMPONENT(OVBlockObstacle)

}  // namespace Orvanta
