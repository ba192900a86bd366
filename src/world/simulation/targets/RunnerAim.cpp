#include "data/effects/EffectData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "effects/Aim.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillTrigger.h"
#include "simulation/targets/TargetDetectorWithAimMarker.h"

namespace Orvanta {

// The target detector of a runner. If the runner's item or skill chooses its target automatically, shows
// the current choice to the runner's own player.
class RunnerAim final : public TargetDetectorWithAimMarker {
    void ScanIfNeeded() override;
    Agent* ChooseTarget() const;
    Agent* FindTargetOfItem() const;
    Agent* FindTargetOfSkill() const;
    Agent* FindTargetOfEffects(const std::vector<int>& effectIds) const;

    const OVHeroController& Runner() const {
        if (!_runner) _runner = Object().GetInParents<OVHeroController>();
        return *_runner;
    }

    // The runner that has this component. Set on first use.
    mutable const OVHeroController* _runner = nullptr;
};
REGISTER_COMPONENT(RunnerAim)

void RunnerAim::ScanIfNeeded() {
    const OVHeroController& runner = Runner();
    if (IsOverriding() || OVHeroController::Local->Get() != &runner) return;
    const bool canHit =
        runner.IsSpawned() && runner.IsActivated() && OV::CurrentPhase() == GamePhase::Running;
    const Agent* target = canHit ? ChooseTarget() : nullptr;
    ShowMarker(target ? &target->EffectTransform() : nullptr);
}

Agent* RunnerAim::ChooseTarget() const {
    Agent* targetOfItem = FindTargetOfItem();
    return targetOfItem ? targetOfItem : FindTargetOfSkill();
}

// Returns null if the runner has no item, or if the item isn't ready or has no target.
Agent* RunnerAim::FindTargetOfItem() const {
    const bool hasItem = Runner().FullItem();
    if (!hasItem) return nullptr;
    const NetworkedItemSlot slot = Runner().ItemSlots[0];
    const bool isReady = slot.State == NetworkedItemSlot::ItemSlotState::Activated;
    const ItemData* item = DataManager::Items.Find(slot.ItemId);
    return isReady && item ? FindTargetOfEffects(item->EffectIds) : nullptr;
}

// Returns null if the runner's skill isn't ready or has no target.
Agent* RunnerAim::FindTargetOfSkill() const {
    const HeroData* hero = DataManager::GetHero(Runner().DataID);
    const SkillData* skill = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    const bool isReady = skill && Object().Get<SkillTrigger>()->CanUse(*skill);
    return isReady ? FindTargetOfEffects(skill->EffectIds) : nullptr;
}

// Returns the target of the first effect that has one.
Agent* RunnerAim::FindTargetOfEffects(const std::vector<int>& effectIds) const {
    for (const int id : effectIds)
        if (const EffectData* effect = DataManager::EffectData.Find(id))
            if (Agent* target = FindTarget(*effect, Runner())) return target;
    return nullptr;
}

}  // namespace Orvanta
