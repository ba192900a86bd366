/*
 * A crate breaks in two ways, and both end in VanishForAll: through an agent's touch, which the
 * base class handles, or through an effect, for which OnDestruction passes an empty taker.
 * OnVanished tells the two apart by that taker and shows its text only for an effect.
 */
#include "collision/Collider.h"
#include "data/localization/LocalizationManager.h"
#include "effects/destruction/IDestruction.h"
#include "effects/status/HurtByTouch.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A crate that breaks when an agent runs into it. The agent stumbles. The crate also breaks when it is hit by
// an effect that destroys objects of its type (see SkillDestructionData).
class BoxObstacle final : public VanishingObject,
                          public IFromInteractionSave<UserBoxObstacleSave>,
                          public IDestruction {
    void SetUserData(const UserBoxObstacleSave&) override {}
    bool ReturnsOnDeath() const override { return false; }
    const SkillDestructionData* GetDestructionData() const override {
        return DataManager::SkillDestructionData.Find(DestructionType::A);
    }
    void OnDestruction() override {
        const PlayerRef noTaker;
        VanishForAll(noTaker);
    }

    void OnTriggerStay(Collider& other) override {
        const IDestruction* effect = other.Object().Get<IDestruction>();
        // This branch goes around the base class, so it repeats the checks for a crate that is
        // already gone and for a race that isn't running. The check for the authority is still
        // made in VanishForAll.
        const bool isDestroyed = !IsGone() && IsRaceRunning() && effect && GetDestructionResult(*effect);
        if (isDestroyed)
            OnDestruction();
        else
            VanishingObject::OnTriggerStay(other);
    }
    bool OnTouched(Agent& by) override {
        StumbleOverObstacle(by);
        // Makes the base class remove the crate, with this agent's player as the taker.
        return true;
    }
    void OnVanished(PlayerRef taker) override {
        constexpr Color red{1, 0, 0, 1};
        constexpr float textDuration = 1;  // seconds
        const bool isDestroyedByEffect = !taker;
        if (isDestroyedByEffect)
            WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, Object().Position(),
                LocalizationManager::Get("object_break"), red, textDuration);
    }
};
REGISTER_COMPONENT(BoxObstacle)

}  // namespace Orvanta
