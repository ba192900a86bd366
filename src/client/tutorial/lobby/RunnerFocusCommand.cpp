/*
 * Subclasses choose a runner through FindHeroId, and the shared Do sends a focus event with that
 * runner and its equipped skin. One subclass looks for an upgradable runner, the other for a
 * claimable mastery reward.
 */
#include "tutorial/lobby/RunnerFocusCommand.h"

#include "account/UserDataManager.h"
#include "lobby/levels/RewardTrack.h"
#include "lobby/runners/RunnerProgress.h"
#include "lobby/runners/RunnerUIEvent.h"

namespace Orvanta {

void RunnerFocusCommand::Do() {
    const int heroId = FindHeroId();
    // Keeps the placeholder id out of the skin lookup and the event.
    if (heroId == NoHero) return;
    const int skinId = UserDataManager::Instance().UserData.GetHeroEquippedSkin(heroId);
    RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, heroId, skinId);
}

class UpgradeAvailableRunnerFocusCommand final : public RunnerFocusCommand {
    int FindHeroId() const override {
        const HeroData* hero = RunnerProgress::FindUpgradable();
        return hero ? hero->ID : NoHero;
    }
};
REGISTER_COMPONENT(UpgradeAvailableRunnerFocusCommand)

class MasteryIncreasedRunnerFocusCommand final : public RunnerFocusCommand {
    int FindHeroId() const override {
        const UserData& player = UserDataManager::Instance().UserData;
        // The first match in the account's order wins, so further runners with claimable rewards
        // are ignored.
        for (const UserData::HeroData& hero : player.Heroes)
            if (RewardTrack::OfMastery(player, hero.HeroId).IsClaimableRewardExist()) return hero.HeroId;
        return NoHero;
    }
};
REGISTER_COMPONENT(MasteryIncreasedRunnerFocusCommand)

}  // namespace Orvanta
