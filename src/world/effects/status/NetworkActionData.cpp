#include "effects/status/NetworkActionData.h"

#include "animation/Animator.h"
#include "data/buffs/BuffData.h"
#include "data/skills/SkillData.h"
#include "interfaces/ScreenEffects.h"
#include "interfaces/Sounds.h"
#include "match/players/AgentManager.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"

namespace Orvanta {

void SkillRecoveryOnHit(PlayerRef player, int skillId) {
    const SkillData* skill = DataManager::Skills.Find(skillId);
    const OVHeroController* hero = AgentManager::Get(player);
    if (skill && hero && hero->IsValid())
        SkillManager::RecoveryGauge(player, hero->DataID, skill->SkillRecoveryOnHit);
}

// Returns null if no other object has given the buff to the target, or if that object was despawned.
static const NetworkObject* FindAttacker(const NetworkActionData& data, const NetworkRunner& runner) {
    return data.OwnerId == data.TargetId ? nullptr : runner.Find(data.OwnerId);
}

void NetworkActionData::NotifyAttacker(const NetworkRunner& runner) const {
    const NetworkObject* attacker = FindAttacker(*this, runner);
    if (attacker) HitActionEvent::Trigger(HitActionEvent::E::On, attacker->InputAuthority());
}

void NetworkActionData::GiveHitFeedback(const NetworkRunner& runner, const Agent& target) const {
    NotifyAttacker(runner);
    SkillRecoveryOnHit(target.NetObject()->InputAuthority(), SkillId);
}

// ------------------------------------------------------------------------------------------ the visible part

// Shows a buff, either as an effect on its target or by a change of its owner's model. Returns the effect,
// which must be hidden at the end of the buff. Null if there is none.
static GameObject* ShowBuff(const BuffData& buff, const NetworkActionData& data, Agent& target, Agent* owner,
    const NetworkRunner& runner) {
    static constexpr Vector3 aboveHead{0, 1.54f, 0};
    using enum BuffType;
    switch (buff.Type) {
        case Stun:
        case Slow:
            return ShowEffect(buff.BuffEffectPath, target.EffectTransform(), aboveHead);
        case Fascinate:
        case Groggy:
        case Glide:
        case Shackle:
        case Climbing:
        case RunningBoots:
        case SelfResurrection:
            return ShowEffect(buff.BuffEffectPath, target.EffectTransform());
        case Electricity: {
            const Animator* animator = target.GetAnimator();
            return ShowEffect(buff.BuffEffectPath, animator ? animator->Object() : target.Object());
        }
        case Silence:
            return FindAttacker(data, runner) ? ScreenEffects->Mark(buff.BuffEffectPath, target) : nullptr;
        case Blind:
            if (target.NetObject()->HasInputAuthority()) {
                constexpr float blindnessLevel = 0;  // leaves the largest area visible
                return ScreenEffects->Blind(buff.BuffEffectPath, target, blindnessLevel);
            }
            return ScreenEffects->Mark(buff.OtherBuffEffectPath, target);
        default:
            if (owner) owner->ShowBuff(buff.Type, /*on=*/true);
            return nullptr;
    }
}

// Shows the buff, plays its sound, and notifies the attacker if the buff comes from a hit.
GameObject* NetworkActionData::ActiveEffect(NetworkRunner& runner) const {
    const BuffData* buff = DataManager::Buffs.Find(BuffId);
    Agent* target = FindAgent(runner, TargetId);
    if (!buff || !target) return nullptr;
    GameObject* visibleObject = ShowBuff(*buff, *this, *target, FindAgent(runner, OwnerId), runner);

    using enum BuffType;
    static constexpr BuffType typesOfHits[] = {
        Stun, Slow, Pulling, KnockBack, Airborne, Electricity, Fascinate, Shackle};
    const bool isHit = std::ranges::find(typesOfHits, buff->Type) != std::end(typesOfHits);
    if (isHit) GiveHitFeedback(runner, *target);
    if (buff->Type == Silence) NotifyAttacker(runner);
    if (buff->BuffSoundId >= 0)
        Sounds->Play(buff->BuffSoundId, target->EffectTransform().Position(), SameClipPlayType::Skip);
    return visibleObject;
}

static void ShowEndOfStealth(const BuffData& buff, const Agent& owner) {
    ShowEffect(buff.BuffEffectPath, owner.EffectTransform());
    if (buff.BuffSoundId >= 0)
        Sounds->Play(buff.BuffSoundId, owner.Object().Position(), SameClipPlayType::Skip);
}

void NetworkActionData::DeActiveObject(GameObject* shown, NetworkRunner& runner) const {
    if (shown) shown->SetActive(false);
    const BuffData* buff = DataManager::Buffs.Find(BuffId);
    Agent* owner = FindAgent(runner, OwnerId);
    if (!buff || !owner) return;
    owner->ShowBuff(buff->Type, /*on=*/false);
    if (buff->Type == BuffType::Stealth) ShowEndOfStealth(*buff, *owner);
}

}  // namespace Orvanta
