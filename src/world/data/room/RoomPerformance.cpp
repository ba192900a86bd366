/*
 * Calculates the performance of a room as the sum of its runners' base values times one bonus
 * factor for all sets. Progress turns a performance and a time into sponsorship progress.
 */
#include "data/room/RoomPerformance.h"

#include <algorithm>
#include <cmath>

#include "data/constants/GameConfigData.h"
#include "data/heroes/HeroLevelData.h"

namespace Orvanta::RoomPerformance {

float Base(const RoomRunner& runner) {
    const HeroLevelData* level = DataManager::GetHeroLevelData(runner.HeroId, runner.Level);
    // A runner without level data adds nothing to the sum.
    return level ? level->RoomPerformance : 0;
}

float Base(const std::vector<RoomRunner>& runners) {
    float sum = 0;
    for (const RoomRunner& runner : runners) sum += Base(runner);
    return sum;
}

// Counts heroes of the set, not runners, so two runners with the same hero count once.
int CountMembers(const RoomSetOptionData& set, const std::vector<RoomRunner>& runners) {
    return int(std::ranges::count_if(set.HeroIds,
        [&](int heroId) { return std::ranges::count(runners, heroId, &RoomRunner::HeroId) > 0; }));
}

float BonusOfSet(const RoomSetOptionData& set, int members) {
    const std::vector<float>& rates = set.PerformanceRates;
    // This check also keeps the index below from becoming negative and `rates.size() - 1` from
    // wrapping around.
    if (members < MinMembers || rates.empty()) return 0;
    // Members beyond the last rate get the last rate. With the rates 0.1 and 0.2, two members give
    // 0.1, and three or four give 0.2.
    return rates[std::min(size_t(members - MinMembers), rates.size() - 1)];
}

// Returns the rate in percent, rounded up. The tolerance is for rates such as 0.15f, which is slightly more
// than 0.15. Without the tolerance, it would be rounded up to 16 %.
int Percent(float rate) {
    constexpr float tolerance = 1e-3f;
    // A rate of 0.151 becomes about 15.099 and is shown as 16.
    return int(std::ceil(rate * 100 - tolerance));
}

float BonusFactor(const std::vector<RoomRunner>& runners) {
    float factor = 1;
    // The bonuses are added, not multiplied: sets with 0.1 and 0.2 give the factor 1.3.
    for (const auto& [id, set] : DataManager::RoomSetOptionData)
        factor += BonusOfSet(set, CountMembers(set, runners));
    return factor;
}

float Total(const std::vector<RoomRunner>& runners) {
    return Base(runners) * BonusFactor(runners);
}

// A negative time counts as 0.
double Progress(float performance, double seconds) {
    return performance * DataManager::GameConfig->SponsorshipProgressRate * std::max(seconds, 0.);
}

}  // namespace Orvanta::RoomPerformance
