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

// ------------------------------------------------------------------------------------------ the visible part

// Shows a buff. If this creates a visible effect, returns the effect, which must be hidden at the end of the
// buff. Otherwise returns null: Stealth, for example, only changes the model of the runner.
//
// `owner` is the agent who has caused the buff. `isFromAttacker` is false if that is the target itself.
static GameObject* ShowBuff(const BuffData& buff, Agent& target, Agent* owner, bool isFromAttacker) {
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
            return isFromAttacker ? ScreenEffects->ShowAboveHead(buff.BuffEffectPath, target) : nullptr;
        case Blind:
            if (target.NetObject()->HasInputAuthority()) {
                constexpr float blindnessLevel = 0;  // leaves the largest area visible
                return ScreenEffects->Blind(buff.BuffEffectPath, target, blindnessLevel);
            }
            return ScreenEffects->ShowAboveHead(buff.OtherBuffEffectPath, target);
        default:  // such as Stealth, which runners give themselves, so the owner is also the target
            if (owner) owner->ShowBuff(buff.Type, /*on=*/true);
            return nullptr;
    }
}

// Shows the buff and plays its sound. For most types of harmful buffs, also notifies the attacker and charges
// the target's skill gauge.
GameObject* NetworkActionData::ActiveEffect(NetworkRunner& runner) const {
    const BuffData* buff = DataManager::Buffs.Find(BuffId);
    Agent* target = FindAgent(runner, TargetId);
    if (!buff || !target) return nullptr;
    // Null if the buff comes from no agent or from the target itself, or if the attacker was despawned.
    const NetworkObject* attacker = OwnerId == TargetId ? nullptr : runner.Find(OwnerId);
    GameObject* visibleObject = ShowBuff(*buff, *target, FindAgent(runner, OwnerId), attacker != nullptr);

    using enum BuffType;
    static constexpr BuffType typesOfHits[] = {
        Stun, Slow, Pulling, KnockBack, Airborne, Electricity, Fascinate, Shackle, Silence};
    const bool isHit = std::ranges::find(typesOfHits, buff->Type) != std::end(typesOfHits);
    const bool chargesGauge = isHit && buff->Type != Silence;
    if (isHit && attacker) HitActionEvent::Trigger(HitActionEvent::E::On, attacker->InputAuthority());
    if (chargesGauge) SkillRecoveryOnHit(target->NetObject()->InputAuthority(), SkillId);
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
