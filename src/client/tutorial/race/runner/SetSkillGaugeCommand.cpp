#include <algorithm>

#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/skills/SkillData.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsStorage.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Sets the gauge of the runner's skill. A combo skill has no gauge, so its cooldown ends instead.
class SetSkillGaugeCommand final : public TutorialAction {
    void Do() override {
        if (const OVHeroController* runner = OVHeroController::Local->Get()) SetSkillGauge(*runner);
    }

    void SetSkillGauge(const OVHeroController& runner) const {
        const SkillData& skill = DataManager::Skills[DataManager::GetHero(runner.DataID)->SkillId];
        NetworkSkillData data;
        if (skill.StateType != SkillStateType::Combo) {
            StatsStorage& stats = runner.Stats();
            stats.SetValue(StatType::SkillGauge, _skillGaugeToSet);
            // The cooldown lasts until the gauge is sufficient for the skill.
            const float missing = std::max(stats.GetValue(StatType::SkillCost) - _skillGaugeToSet, 0.f);
            const float secondsUntilSufficient = missing / stats.GetValue(StatType::SkillRecovery);
            data.StartCooldown(secondsUntilSufficient);
        }
        SkillManager::UpdateSkillData(ToText(runner.GetPlayerRef()), skill.ID, data);
    }

    float _skillGaugeToSet = 100;
    TEMPLATE_FIELDS(_skillGaugeToSet)
};
REGISTER_COMPONENT(SetSkillGaugeCommand)

}  // namespace Orvanta
