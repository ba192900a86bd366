#include "tutorial/lobby/RunnerFocusCommand.h"

#include "account/UserDataManager.h"
#include "lobby/levels/LevelReward.h"
#include "lobby/runners/RunnerOffer.h"
#include "lobby/runners/RunnerUIEvent.h"

namespace Orvanta {

void RunnerFocusCommand::Do() {
    if (const int runner = FindRunner())
        RunnerUIEvent::Trigger(RunnerUIEvent::E::FocusRunner, runner,
            UserDataManager::Instance().UserData.GetHeroEquippedSkin(runner));
}

class UpgradeAvailableRunnerFocusCommand final : public RunnerFocusCommand {
    int FindRunner() const override {
        const HeroData* hero = RunnerOffer::FindUpgradable();
        return hero ? hero->ID : 0;
    }
};
REGISTER_COMPONENT(UpgradeAvailableRunnerFocusCommand)

class MasteryIncreasedRunnerFocusCommand final : public RunnerFocusCommand {
    int FindRunner() const override {
        const UserData& player = UserDataManager::Instance().UserData;
        for (const UserData::HeroData& own : player.Heroes)
            if (LevelReward::OfMastery(player, own.HeroId).IsClaimableRewardExist()) return own.HeroId;
        return 0;
    }
};
REGISTER_COMPONENT(MasteryIncreasedRunnerFocusCommand)

}  // namespace Orvanta
