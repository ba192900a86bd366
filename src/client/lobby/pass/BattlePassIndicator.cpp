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

// Returns the progress of a player whose PassPoints are enough for the last step. This step is repeatable:
// each time the player earns its reward, the backend subtracts RequireStepPoints from PassPoints. The
// progress includes the subtracted points, so that it doesn't fall when the player earns a reward. For
// example, it is 310/150 after two rewards for 150 points each and 10 more points.
static BattlePassIndicator::Progress ProgressOnLastStep(
    const BattlePassData& lastStep, const BattlePass& pass) {
    const int surplusPoints = pass.PassPoints - lastStep.RequireTotalPoints;
    const int subtractedPoints = lastStep.RequireStepPoints * pass.OverflowRewardCount;
    return {.Level = lastStep.Level,
        .Points = surplusPoints + subtractedPoints,
        .StepPoints = lastStep.RequireStepPoints};
}

BattlePassIndicator::Progress BattlePassIndicator::GetProgress(const BattlePass& pass) {
    const BattlePassData* reachedStep = nullptr;
    const BattlePassData* nextStep = nullptr;
    // The table lists the steps of a season in ascending order. The first step needs no points.
    for (const BattlePassData& step : DataManager::GetBattlePassDataWithSeasonId(pass.SeasonId)) {
        if (step.RequireTotalPoints > pass.PassPoints) {
            nextStep = &step;
            break;
        }
        reachedStep = &step;
    }
    if (!reachedStep) return {};
    if (!nextStep) return ProgressOnLastStep(*reachedStep, pass);
    return {.Level = reachedStep->Level,
        .Points = pass.PassPoints - reachedStep->RequireTotalPoints,
        .StepPoints = nextStep->RequireStepPoints};
}

void BattlePassIndicator::OnCreated() {
    _currency = Currency::TrainingPassPoint;
    Image(_acquireEffectUI->Object()).Set(AtlasManager::GetSprite("icon/pass_point"));
}

void BattlePassIndicator::OnEnabled() {
    CurrencyCounter::OnEnabled();
    ShowProgress(AmountToShow());
}

void BattlePassIndicator::OnUpdate() {
    const int uncountedPoints = AmountToShow() - _shownPoints;
    if (uncountedPoints <= 0) return;
    constexpr float countedFractionPerSecond = 4;
    const float countedFraction = std::min(countedFractionPerSecond * Time().UnscaledDelta(), 1.f);
    const int countedPoints = int(std::ceil(float(uncountedPoints) * countedFraction));
    ShowProgress(_shownPoints + countedPoints);
}

// If the player's points have increased, OnUpdate counts them up. If they have decreased, this function shows
// the new number at once. Points decrease when a season ends, and when the backend exchanges them for a
// reward of the last step.
void BattlePassIndicator::Refresh() {
    ShowProgress(std::min(_shownPoints, AmountToShow()));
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
