#include "data/room/RoomPerformance.h"

#include <algorithm>
#include <cmath>

#include "data/constants/GameConfigData.h"
#include "data/heroes/HeroLevelData.h"

namespace Orvanta::RoomPerformance {

float Base(const RoomRunner& runner) {
    const HeroLevelData* level = DataManager::GetHeroLevelData(runner.HeroId, runner.Level);
    return level ? level->RoomPerformance : 0;
}

float Base(const std::vector<RoomRunner>& runners) {
    float sum = 0;
    for (const RoomRunner& runner : runners) sum += Base(runner);
    return sum;
}

int CountMembers(const RoomSetOptionData& set, const std::vector<RoomRunner>& runners) {
    return int(std::ranges::count_if(set.HeroIds,
        [&](int member) { return std::ranges::count(runners, member, &RoomRunner::HeroId) > 0; }));
}

float RateOf(const RoomSetOptionData& set, int members) {
    if (members < 2 || set.PerformanceRates.empty()) return 0;
    return set.PerformanceRates[std::min(size_t(members) - 2, set.PerformanceRates.size() - 1)];
}

// The tolerance is for rates such as 0.35f, which is slightly more than 0.35 and would become 36 %.
int Percent(float rate) {
    return int(std::ceil(rate * 100 - 1e-3f));
}

float BonusRate(const std::vector<RoomRunner>& runners) {
    float rate = 1;
    for (const auto& [id, set] : DataManager::RoomSetOptionData)
        rate += RateOf(set, CountMembers(set, runners));
    return rate;
}

float Total(const std::vector<RoomRunner>& runners) {
    return Base(runners) * BonusRate(runners);
}

double Progress(float performance, double seconds) {
    return performance * DataManager::GameConfig->SponsorshipProgressRate * std::max(seconds, 0.);
}

}  // namespace Orvanta::RoomPerformance
