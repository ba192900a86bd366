#include "assets/AssetKind.h"
#include "data/effects/EffectData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "effects/Aim.h"
#include "objects/templates/Template.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillTrigger.h"
#include "simulation/stats/StatsStorage.h"
#include "simulation/targets/OVAimMarker.h"

namespace Orvanta {

// Shows a runner's own player whom his power-up or his skill would hit now, where they pick somebody by themselves.
class RunnerAim final : public Component {
    void OnUpdate() override;
    void OnDestroyed() override;
    Agent* Target() const;
    Agent* TargetOf(const std::vector<int>& effectIds) const;

    const OVHeroController& Runner() const { return *Object().GetInParents<OVHeroController>(); }

    Asset<Template> _aimMarker;
    TEMPLATE_FIELDS(_aimMarker)

    Ref<OVAimMarker> _marker;
    Ref<Agent> _marked;
};
REGISTER_COMPONENT(RunnerAim)

void RunnerAim::OnUpdate() {
    const OVHeroController& runner = Runner();
    if (OVHeroController::Local->Get() != &runner) return;
    const bool mayHit =
        runner.IsSpawned() && runner.IsActivated() && OV::CurrentPhase() == GamePhase::Running;
    Agent* target = mayHit ? Target() : nullptr;
    if (!_marker && target) _marker = _aimMarker->Create().Get<OVAimMarker>();
    if (!_marker || _marked == target) return;
    _marked = target;
    _marker->SetTarget(target ? &target->EffectTransform() : nullptr);
    if (!target) _marker->Disable();
}

void RunnerAim::OnDestroyed() {
    if (_marker) _marker->Object().Destroy();
}

Agent* RunnerAim::Target() const {
    const OVHeroController& runner = Runner();
    const NetworkedItemSlot slot = runner.FullItem() ? runner.ItemSlots[0] : NetworkedItemSlot();
    const ItemData* item = DataManager::Items.Find(slot.ItemId);
    if (item && slot.State == NetworkedItemSlot::ItemSlotState::Activated)
        if (Agent* target = TargetOf(item->EffectIds)) return target;

    const HeroData* hero = DataManager::GetHero(runner.DataID);
    const SkillData* skill = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    const StatsStorage& stats = runner.Stats();
    const bool isReady = skill && Object().Get<SkillTrigger>()->IsSkillReady(skill->ID) &&
                         stats.GetValue(StatType::SkillGauge) >= stats.GetValue(StatType::SkillCost);
    return isReady ? TargetOf(skill->EffectIds) : nullptr;
}

Agent* RunnerAim::TargetOf(const std::vector<int>& effectIds) const {
    for (const int id : effectIds)
        if (const EffectData* effect = DataManager::EffectData.Find(id))
            if (Agent* target = FindTarget(*effect, Runner())) return target;
    return nullptr;
}

}  // namespace Orvanta
