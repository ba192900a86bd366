#include "matches/MatchPayout.h"

#include <algorithm>
#include <cmath>

#include "data/progression/MmrTierData.h"
#include "data/rewards/MatchRewardData.h"
#include "rules/BattlePass.h"
#include "rules/Collection.h"
#include "rules/SaturatingAdd.h"

namespace Orvanta::Backend {

commons::MatchResultEntry PayForPlace(commons::UserState& state, int place, const std::string& heroId) {
    commons::MatchResultEntry result;
    const MatchRewardData* row = DataManager::MatchRewards.Find(place);
    if (!row) return result;
    commons::UserData& owner = *state.mutable_userdata();
    result.set_gold(row->Gold);
    result.set_exp(row->Exp);
    result.set_heromaterial(row->HeroMaterial);
    owner.set_gold(SaturatingAdd(owner.gold(), row->Gold));
    owner.set_accountexp(SaturatingAdd(owner.accountexp(), row->Exp));
    owner.set_heromaterial(SaturatingAdd(owner.heromaterial(), row->HeroMaterial));
    if (commons::HeroEntry* runner = FindRunner(state, heroId)) {
        result.set_mastery(row->Mastery);
        runner->set_masteryexp(SaturatingAdd(runner->masteryexp(), row->Mastery));
    }
    const int points = state.battlepass().pass_points();
    BringPassPoints(state);
    result.set_passpoint(state.battlepass().pass_points() - points);
    return result;
}

float CountedRating(std::string_view uid, float rating) {
    if (!std::isfinite(rating)) return 0;
    if (!uid.starts_with("bot-")) return rating;
    const RatingConsts& rules = *DataManager::RatingConsts;
    return std::clamp(rating, rules.BotLowest, rules.BotHighest) - rules.BotHandicap;
}

static float StepAfter(int matches) {
    const RatingConsts& rules = *DataManager::RatingConsts;
    const float known = std::min(float(matches) / float(rules.SettlingMatches), 1.f);
    return std::lerp(rules.FirstStep, rules.Step, known);
}

float RatingChange(const std::vector<float>& ratings, size_t place, int matches) {
    const RatingConsts& rules = *DataManager::RatingConsts;
    if (ratings.size() < 2) return 0;
    float surprise = 0;  // how many more participants were beaten than the ratings predict
    for (size_t other = 0; other < ratings.size(); ++other) {
        if (other == place) continue;
        const float expected = 1 / (1 + std::pow(10.f, (ratings[other] - ratings[place]) / rules.Scale));
        surprise += (other > place ? 1.f : 0.f) - expected;
    }
    return StepAfter(matches) * surprise / float(ratings.size() - 1);
}

void Rate(commons::UserState& state, float change, int matches) {
    commons::UserData& owner = *state.mutable_userdata();
    const auto& tiers = *DataManager::MmrTierData;
    const auto lowest = float(tiers.at(0).OrdinalMin), highest = float(tiers.at(tiers.size() - 1).OrdinalMax);
    owner.set_mmr(std::clamp(owner.mmr() + change, lowest, highest));
    const bool hadTier = owner.ranked();
    owner.set_ranked(hadTier || matches >= DataManager::RatingConsts->FirstMatches);
    if (owner.ranked()) owner.set_topmmr(hadTier ? std::max(owner.topmmr(), owner.mmr()) : owner.mmr());
}

}  // namespace Orvanta::Backend
