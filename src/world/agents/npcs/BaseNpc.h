#pragma once

#include "data/npcs/NpcStateType.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

class OVHeroController;

// A creature of the level (an NPC). It has a PlayerRef like a player, with a number from 100 on. Its
// colliders have the tag "Npc". StateType says what it is doing, and InputDirection of its mover where it
// wants to go.
class BaseNpc : public Agent {
public:
    Replicated<NpcStateType> StateType{this, "StateType", &BaseNpc::OnStateTypeChanged};

    bool IsNpc() const override { return true; }
    bool IsValid() const override;
    void OnDead() override { CurrentHp = 0; }

    virtual Vector3 HitBoxTopPosition() const = 0;
    // Called when a hero touches the creature. Hurts the hero.
    virtual void CollisionWithHero(OVHeroController& hero) = 0;
    virtual bool IsPrickly() const { return false; }  // true if it also hurts heroes who land on it

protected:
    void Spawned() override;
    void Despawned() override;
    bool CanBeHit() const override;  // false if it is dead or asleep
    std::unique_ptr<BaseStatusEffect> NewStatusEffect(const BuffData& buff) const override;
    virtual void OnStateTypeChanged();
};

}  // namespace Orvanta
