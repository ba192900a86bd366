#include "agents/npcs/BaseNpc.h"
#include "collision/CapsuleMover.h"
#include "core/Clock.h"
#include "data/buffs/BuffData.h"
#include "data/heroes/HeroData.h"
#include "effects/status/BaseStatusEffect.h"
#include "level/objects/OVCrown.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

// A runner damages a creature by landing on it, which makes the runner bounce, or by running into it down a
// slope. Any other contact hurts the runner, unless a buff protects against it.

namespace Orvanta {

// Seconds until a runner can hit the same creature again.
static constexpr double JumpAttackInterval = 0.5, RampAttackInterval = 1;

static BaseNpc* FindNpc(const Collider& other) {
    if (other.Object().Tag() != "Npc") return nullptr;
    BaseNpc* npc = other.Object().GetInParents<BaseNpc>();
    return npc && npc->IsValid() ? npc : nullptr;
}

// Returns true if the creature was hit less than this time ago. The time is real time, so slow motion doesn't
// affect it.
static bool WasHitWithin(double seconds, const std::map<PlayerRef, double>& hitTimes, const BaseNpc& npc) {
    const auto lastHit = hitTimes.find(npc.GetPlayerRef());
    return lastHit != hitTimes.end() && Time().SinceStart() - lastHit->second < seconds;
}

void OVHeroController::HurtNpc(BaseNpc& npc, std::map<PlayerRef, double>& hitTimes) {
    npc.CurrentHp = npc.CurrentHp - DataManager::Heroes[int(DataID)].JumpAttackDamage;
    hitTimes[npc.GetPlayerRef()] = Time().SinceStart();
}

// Returns true if the runner's feet are at most the runner's height below the top of the creature. Always
// false for prickly creatures.
bool OVHeroController::IsOnTopOf(const BaseNpc& npc) const {
    if (npc.IsPrickly()) return false;
    const float halfHeight = _cc->Controller().Offset().y * _cc->Object().LocalScale().y;
    return Object().Position().y + halfHeight - npc.HitBoxTopPosition().y >= -halfHeight;
}

void OVHeroController::OnTriggerEnter(Collider& other) {
    if (!IsValid()) return;
    if (_ovCrown) OnCrownTriggered(other);
    if (!HasStateAuthority() && !HasInputAuthority()) return;
    BaseNpc* npc = FindNpc(other);
    if (!npc || WasHitWithin(JumpAttackInterval, _jumpAttackTime, *npc) || _cc->IsGrounded ||
        !IsOnTopOf(*npc))
        return;
    HurtNpc(*npc, _jumpAttackTime);
    JumpByNpc();
}

void OVHeroController::OnTriggerStay(Collider& other) {
    if (!IsValid() || !HasStateAuthority() || State == NetState::Groggy) return;
    BaseNpc* npc = FindNpc(other);
    if (!npc || WasHitWithin(JumpAttackInterval, _jumpAttackTime, *npc)) return;
    if (_cc->IsRamp) {
        if (!WasHitWithin(RampAttackInterval, _npcRampAttackTime, *npc)) HurtNpc(*npc, _npcRampAttackTime);
        return;
    }
    if (!_cc->IsGrounded && IsOnTopOf(*npc)) return;
    static constexpr BuffType protectingBuffs[] = {
        BuffType::Stealth, BuffType::IgnoreNpcCollision, BuffType::Invincible};
    if (!GetStatusEffect(protectingBuffs)) npc->CollisionWithHero(*this);
}

void OVHeroController::JumpByNpc() {
    if (_cc->IsStartInstantBoost) return;
    _cc->NpcJump = true;
    _cc->JumpTimer = {};
    MovementState = MovementStates::Jumping;
}

// ---------------------------------------------------------------------------------------------- crown

void OVHeroController::SetCrown(OVCrown* crown) {
    _ovCrown = crown;
}

OVCrown* OVHeroController::OvCrown() const {
    return _ovCrown.Get();
}

// A runner who is stunned, electrified or thrown up also loses the crown.
void OVHeroController::ApplyStatusEffect(
    const ObjectActionData& data, std::unique_ptr<BaseStatusEffect> effect) {
    Agent::ApplyStatusEffect(data, std::move(effect));
    const BuffData* buff = DataManager::Buffs.Find(data.BuffId);
    if (!buff || !_ovCrown || !HasStatusEffect(data.BuffId)) return;
    using enum BuffType;
    if (buff->Type == Stun || buff->Type == Electricity || buff->Type == Airborne) LoseCrown();
}

void OVHeroController::LoseCrown() {
    OVCrown* crown = _ovCrown.Get();
    _ovCrown = {};
    if (crown) crown->DropByHit();
}

void OVHeroController::OnCrownTriggered(const Collider& other) {
    if (other.Object().GetLayer() != Layer("OnlyPlayer")) return;
    auto* hero = other.Object().GetInParents<OVHeroController>();
    if (hero && hero != this) _ovCrown->OnCollisionWithCharacter(*hero);
}

}  // namespace Orvanta
