#pragma once

#include "data/npcs/NpcStateType.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

class OVHeroController;

// A creature of the level (an NPC). Creatures have a PlayerRef like a player, with an id from 100 on. Their
// colliders have the tag "Npc". StateType says what the creature is doing, and the InputDirection of its
// mover says in which direction the creature wants to move.
class BaseNpc : public Agent {
public:
    Replicated<NpcStateType> StateType{this, "StateType", &BaseNpc::OnStateTypeChanged};

    bool IsNpc() const override { return true; }
    bool IsValid() const override;
    void OnDead() override { CurrentHp = 0; }

    virtual Vector3 HitBoxTopPosition() const = 0;
    // Called when a hero touches the creature. Hurts the hero.
    virtual void CollisionWithHero(OVHeroController& hero) = 0;
    virtual bool IsPrickly() const { return false; }  // true if heroes who land on the creature are hurt

protected:
    void Spawned() override;
    void Despawned() override;
    bool CanBeHit() const override;  // false if the creature is dead or asleep
    std::unique_ptr<BaseStatusEffect> NewStatusEffect(const BuffData& buff) const override;
    virtual void OnStateTypeChanged();
};

}  // namespace Orvanta
