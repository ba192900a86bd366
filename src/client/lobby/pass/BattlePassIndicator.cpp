#include "lobby/pass/BattlePassIndicator.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/progression/BattlePassData.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassIndicator)

BattlePassIndicator::Progress BattlePassIndicator::GetProgress(const BattlePass& pass) {
    const BattlePassData* done = nullptr;
    for (const BattlePassData& step : DataManager::GetBattlePassDataWithSeasonId(pass.SeasonId)) {
        if (step.RequireTotalPoints > pass.PassPoints) {
            const int begin = done ? done->RequireTotalPoints : 0;
            return {done ? done->Level : 1, pass.PassPoints - begin, step.RequireTotalPoints - begin};
        }
        done = &step;
    }
    if (!done) return {};
    // The last step can be earned again and again.
    const int points =
        pass.PassPoints - done->RequireTotalPoints + done->RequireStepPoints * pass.OverflowRewardCount;
    return {done->Level, points, done->RequireStepPoints};
}

void BattlePassIndicator::ShowCurrentProgress() const {
    const Progress progress = GetProgress(UserDataManager::Instance().UserData.BattlePass);
    _txtPassLevel.Set(Format("{0}", progress.Level));
    _txtPassProgress.Set(Format("{0}/{1}", progress.Points, progress.StepPoints));
    _progressBar.SetValue(float(progress.Points) / float(std::max(progress.StepPoints, 1)));
}

}  // namespace Orvanta
