#include "lobby/pass/BattlePassIndicator.h"

#include <algorithm>
#include <cmath>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/progression/BattlePassData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassIndicator)

BattlePassIndicator::Progress BattlePassIndicator::GetProgress(const BattlePass& pass) {
    const BattlePassData* reachedStep = nullptr;
    for (const BattlePassData& step : DataManager::GetBattlePassDataWithSeasonId(pass.SeasonId)) {
        if (step.RequireTotalPoints > pass.PassPoints) {
            if (!reachedStep) return {};
            return {reachedStep->Level, pass.PassPoints - reachedStep->RequireTotalPoints,
                step.RequireStepPoints};
        }
        reachedStep = &step;
    }
    if (!reachedStep) return {};
    // The last step can be earned repeatedly.
    const int points = pass.PassPoints - reachedStep->RequireTotalPoints +
                       reachedStep->RequireStepPoints * pass.OverflowRewardCount;
    return {reachedStep->Level, points, reachedStep->RequireStepPoints};
}

void BattlePassIndicator::OnCreated() {
    _currency = Currency::TrainingPassPoint;
    Image(_acquireEffectUI->Object()).Set(AtlasManager::GetSprite("icon/pass_point"));
}

void BattlePassIndicator::OnEnabled() {
    CurrencyCounter::OnEnabled();
    ShowProgress(ArrivedAmount());
}

void BattlePassIndicator::OnUpdate() {
    constexpr float sharePerSecond = 4;
    const int uncountedPoints = ArrivedAmount() - _shownPoints;
    if (uncountedPoints > 0)
        ShowProgress(_shownPoints + int(std::ceil(float(uncountedPoints) *
                                                  std::min(sharePerSecond * Time().UnscaledDelta(), 1.f))));
}

// Shows a lower number of points at once. Points decrease when a season ends, and when the last step, which
// is repeatable, has been earned. A higher number is counted up in OnUpdate.
void BattlePassIndicator::Refresh() {
    ShowProgress(std::min(_shownPoints, ArrivedAmount()));
}

void BattlePassIndicator::ShowProgress(int passPoints) {
    _shownPoints = passPoints;
    BattlePass pass = UserDataManager::Instance().UserData.BattlePass;
    pass.PassPoints = passPoints;
    const Progress progress = GetProgress(pass);
    _txtPassLevel.Set(Format("{0}", progress.Level));
    _txtPassProgress.Set(Format("{0}/{1}", progress.Points, progress.StepPoints));
    _progressBar.SetValue(float(progress.Points) / float(std::max(progress.StepPoints, 1)));
}

}  // namespace Orvanta
