/*
 * Reads the remaining cooldown once and then waits for that time, instead of checking the skill
 * again in each frame. A cooldown that changes during the wait doesn't alter its length.
 */
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Waits until the cooldown of the runner's skill has ended.
class AwaitSkillFullCommand final : public LongTutorialAction {
    Task<> Do() override {
        const OVHeroController* runner = OVHeroController::Local->Get();
        const HeroData* hero = runner ? DataManager::GetHero(runner->DataID) : nullptr;
        // Without a runner or its hero data there is no cooldown to look up, so the command ends
        // at once.
        if (!hero) co_return;
        const std::string playerId = ToText(runner->GetPlayerRef());
        const NetworkSkillData skill = SkillManager::GetSkillCooldown(playerId, hero->SkillId);
        co_await Delay(skill.Cooldown.RemainingSeconds(), WhileExecuted());
    }
};
REGISTER_COMPONENT(AwaitSkillFullCommand)

}  // namespace Orvanta
