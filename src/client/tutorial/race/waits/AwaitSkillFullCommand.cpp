#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class AwaitSkillFullCommand final : public LongTutorialAction {
    Task<> Do() override {
        const OVHeroController* runner = OVHeroController::Local->Get();
        const HeroData* hero = runner ? DataManager::GetHero(runner->DataID) : nullptr;
        if (hero) {
            const std::string player = ToText(runner->GetPlayerRef());
            const NetworkSkillData skill = SkillManager::GetSkillCooldown(player, hero->SkillId);
            co_await Delay(skill.Cooldown.RemainingSeconds(), WhileExecuted());
        }
    }
};
REGISTER_COMPONENT(AwaitSkillFullCommand)

}  // namespace Orvanta
