#pragma once

#include "data/npcs/NpcStateType.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

class OVHeroController;

// A creature of the level. Its colliders have the tag "Npc", and the player whom it is spawned for is a number of its
// own. StateType says what it does, its mover's InputDirection where it wants to go.
class BaseNpc : public Agent {
public:
    Replicated<NpcStateType> StateType{this, "StateType", &BaseNpc::OnStateTypeChanged};

    bool IsNpc() const override { return true; }
    bool IsValid() const override;
    void OnDead() override { CurrentHp = 0; }

    virtual Vector3 HitBoxTopPosition() const = 0;
    virtual void CollisionWithHero(OVHeroController& hero) = 0;  // hurts him
    virtual bool IsPrickly() const { return false; }             // also who lands on it

protected:
    void Spawned() override;
    void Despawned() override;
    bool CanBeHit() const override;  // neither dead nor asleep
    std::unique_ptr<BaseStatusEffect> NewStatusEffect(const BuffData& buff) const override;
    virtual void OnStateTypeChanged();
};

}  // namespace Orvanta
