/*
 * Keeps a creature registered in NpcManager under its PlayerRef from spawning to despawning, and
 * derives its network state and whether it can be hit from StateType. A sleeping creature stays
 * Active but can't be hit, while a dead one is neither valid nor hittable.
 */
#include "agents/npcs/BaseNpc.h"

#include "agents/npcs/NpcManager.h"
#include "data/buffs/BuffData.h"
#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

void BaseNpc::Spawned() {
    Agent::Spawned();
    NpcManager::Register(GetPlayerRef(), *this);
}

void BaseNpc::Despawned() {
    Agent::Despawned();
    NpcManager::Remove(GetPlayerRef());
}

bool BaseNpc::IsValid() const {
    return Agent::IsValid() && StateType != NpcStateType::Die;
}

bool BaseNpc::CanBeHit() const {
    return StateType != NpcStateType::Die && StateType != NpcStateType::NotInCameraFov;
}

// An override must call this version, as PatrolNpc does, or State no longer follows StateType.
void BaseNpc::OnStateTypeChanged() {
    State = StateType == NpcStateType::Die ? NetState::Dead : NetState::Active;
}

// Buffs that only work on runners make a creature stumble instead.
std::unique_ptr<BaseStatusEffect> BaseNpc::NewStatusEffect(const BuffData& buff) const {
    return MakeStatusEffect(buff.OnlyForRunners ? BuffType::Stumble : buff.Type);
}

}  // namespace Orvanta
