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

// A runner damages a creature by landing on it, and then bounces off. A runner who has fallen onto a slope
// and runs down it damages the creatures in the way. Any other contact hurts the runner, unless a buff
// protects against it.

namespace Orvanta {

// Seconds until a runner can hit the same creature again.
static constexpr double JumpAttackInterval = 0.5;  // by landing on it
static constexpr double RampAttackInterval = 1;    // by running into it down a slope

static BaseNpc* FindNpc(const Collider& other) {
    if (other.Object().Tag() != "Npc") return nullptr;
    BaseNpc* npc = other.Object().GetInParents<BaseNpc>();
    return npc && npc->IsValid() ? npc : nullptr;
}

// Returns true if the creature was hit in the last `seconds`. Uses real time, which slow motion doesn't
// affect.
static bool WasHitWithin(double seconds, const std::map<PlayerRef, double>& hitTimes, const BaseNpc& npc) {
    const auto lastHit = hitTimes.find(npc.GetPlayerRef());
    return lastHit != hitTimes.end() && Time().SinceStart() - lastHit->second < seconds;
}

void OVHeroController::HurtNpc(BaseNpc& npc) const {
    npc.CurrentHp = npc.CurrentHp - DataManager::Heroes[int(DataID)].JumpAttackDamage;
}

// Returns true if the runner is high enough to land on the creature. This is generous: it is enough if the
// runner's head isn't below the creature's top. Always false for prickly creatures, which hurt runners who
// land on them.
bool OVHeroController::IsOnTopOf(const BaseNpc& npc) const {
    if (npc.IsPrickly()) return false;
    const float halfHeight = _cc->Controller().Offset().y * _cc->Object().LocalScale().y;
    const float center = Object().Position().y + halfHeight;
    const float creatureTop = npc.HitBoxTopPosition().y;
    return center - creatureTop >= -halfHeight;
}

// Called when the runner begins to touch another object. A runner who lands on a creature hurts it and
// bounces off. A runner who wears the crown can lose it to another runner.
void OVHeroController::OnTriggerEnter(Collider& other) {
    if (!IsValid()) return;
    const bool wearsCrown = bool(_ovCrown);
    if (wearsCrown) OnCrownTriggered(other);
    const bool computesMovement = HasStateAuthority() || HasInputAuthority();  // other peers only show it
    if (!computesMovement) return;
    BaseNpc* npc = FindNpc(other);
    if (!npc || WasHitWithin(JumpAttackInterval, _jumpAttackTime, *npc)) return;
    const bool landsOnNpc = !_cc->IsGrounded && IsOnTopOf(*npc);
    if (!landsOnNpc) return;
    HurtNpc(*npc);
    _jumpAttackTime[npc->GetPlayerRef()] = Time().SinceStart();
    JumpByNpc();  // bounces off
}

// Called in each tick while the runner touches another object. If this is a creature, it hurts the runner.
// But a runner who runs down a slope after a fall hurts the creature instead. Nothing happens while the
// runner lands on the creature, or has just done so.
void OVHeroController::OnTriggerStay(Collider& other) {
    if (!IsValid() || !HasStateAuthority() || State == NetState::Groggy) return;
    BaseNpc* npc = FindNpc(other);
    if (!npc || WasHitWithin(JumpAttackInterval, _jumpAttackTime, *npc)) return;
    const bool isRunningDownSlope = _cc->IsRamp;
    if (isRunningDownSlope) {
        if (WasHitWithin(RampAttackInterval, _npcRampAttackTime, *npc)) return;
        HurtNpc(*npc);
        _npcRampAttackTime[npc->GetPlayerRef()] = Time().SinceStart();
        return;
    }
    const bool landsOnNpc = !_cc->IsGrounded && IsOnTopOf(*npc);
    if (landsOnNpc) return;
    static constexpr BuffType protectingBuffs[] = {
        BuffType::Stealth, BuffType::IgnoreNpcCollision, BuffType::Invincible};
    const bool isProtected = GetStatusEffect(protectingBuffs) != nullptr;
    if (!isProtected) npc->CollisionWithHero(*this);  // hurts the runner
}

// Makes the runner bounce off a creature, except during an instant boost. The next movement step starts this
// jump.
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

// Adds a status effect to the runner. Stun, Electricity and Airborne also make the runner lose the crown.
void OVHeroController::ApplyStatusEffect(
    const ObjectActionData& data, std::unique_ptr<BaseStatusEffect> effect) {
    Agent::ApplyStatusEffect(data, std::move(effect));
    const bool wasApplied = HasStatusEffect(data.BuffId);
    const BuffData* buff = DataManager::Buffs.Find(data.BuffId);
    if (!buff || !_ovCrown || !wasApplied) return;
    using enum BuffType;
    if (buff->Type == Stun || buff->Type == Electricity || buff->Type == Airborne) LoseCrown();
}

void OVHeroController::LoseCrown() {
    OVCrown* crown = _ovCrown.Get();
    _ovCrown = {};
    if (crown) crown->DropByHit();
}

// Called when the runner wears the crown and begins to touch another object. If this object is another
// runner, that runner can take the crown.
void OVHeroController::OnCrownTriggered(const Collider& other) {
    if (other.Object().GetLayer() != Layer("OnlyPlayer")) return;
    auto* hero = other.Object().GetInParents<OVHeroController>();
    if (hero && hero != this) _ovCrown->OnCollisionWithCharacter(*hero);
}

}  // namespace Orvanta
