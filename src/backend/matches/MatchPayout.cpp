#include "matches/MatchPayout.h"

#include <algorithm>
#include <cmath>

#include "data/progression/MmrTierData.h"
#include "data/rewards/MatchRewardData.h"
#include "rules/BattlePass.h"
#include "rules/Collection.h"
#include "rules/SaturatingAdd.h"

namespace Orvanta::Backend {

commons::MatchResultEntry GrantPlaceRewards(commons::UserState& state, int place, const std::string& heroId) {
    commons::MatchResultEntry result;
    const MatchRewardData* row = DataManager::MatchRewards.Find(place);
    if (!row) return result;
    commons::UserData& userData = *state.mutable_userdata();
    result.set_gold(row->Gold);
    result.set_exp(row->Exp);
    result.set_heromaterial(row->HeroMaterial);
    userData.set_gold(SaturatingAdd(userData.gold(), row->Gold));
    userData.set_accountexp(SaturatingAdd(userData.accountexp(), row->Exp));
    userData.set_heromaterial(SaturatingAdd(userData.heromaterial(), row->HeroMaterial));
    if (commons::HeroEntry* runner = FindRunner(state, heroId)) {
        result.set_mastery(row->Mastery);
        runner->set_masteryexp(SaturatingAdd(runner->masteryexp(), row->Mastery));
    }
    const int previousPassPoints = state.battlepass().pass_points();
    AddPassPointsForRun(state);
    result.set_passpoint(state.battlepass().pass_points() - previousPassPoints);
    return result;
}

float EffectiveRating(std::string_view uid, float rating) {
    if (!std::isfinite(rating)) return 0;
    if (!uid.starts_with("bot-")) return rating;
    const RatingConsts& rules = *DataManager::RatingConsts;
    return std::clamp(rating, rules.BotLowest, rules.BotHighest) - rules.BotHandicap;
}

// Returns the K-factor of the Elo formula, which is the maximum rating change of a match. It shrinks over a
// player's first matches.
static float KFactor(int previousRatedMatches) {
    const RatingConsts& rules = *DataManager::RatingConsts;
    const float settledPart = std::min(float(previousRatedMatches) / float(rules.SettlingMatches), 1.f);
    return std::lerp(rules.FirstStep, rules.Step, settledPart);
}

// Returns how much the participant's rating changes: the mean of the Elo formula's results for each opponent.
float RatingChange(const std::vector<float>& ratings, size_t index, int previousRatedMatches) {
    const RatingConsts& rules = *DataManager::RatingConsts;
    if (ratings.size() < 2) return 0;
    float unexpectedWins = 0;  // how many more participants were beaten than the ratings predict
    for (size_t other = 0; other < ratings.size(); ++other) {
        if (other == index) continue;
        const bool wasBeaten = other > index;  // the ratings are in the order of the places
        const float winProbability =
            1 / (1 + std::pow(10.f, (ratings[other] - ratings[index]) / rules.Scale));
        unexpectedWins += (wasBeaten ? 1.f : 0.f) - winProbability;
    }
    return KFactor(previousRatedMatches) * unexpectedWins / float(ratings.size() - 1);
}

void ApplyRatingChange(commons::UserState& state, float change, int ratedMatchesWithThisOne) {
    commons::UserData& userData = *state.mutable_userdata();
    const auto& tiers = *DataManager::MmrTierData;
    const auto lowestRating = float(tiers.at(0).OrdinalMin);
    const auto highestRating = float(tiers.at(tiers.size() - 1).OrdinalMax);
    userData.set_mmr(std::clamp(userData.mmr() + change, lowestRating, highestRating));
    const bool wasRanked = userData.ranked();
    const bool hasEnoughMatches = ratedMatchesWithThisOne >= DataManager::RatingConsts->FirstMatches;
    userData.set_ranked(wasRanked || hasEnoughMatches);
    if (!userData.ranked()) return;
    // `topmmr` is the player's highest rating. It begins with the rating after the match that makes the
    // player ranked.
    userData.set_topmmr(wasRanked ? std::max(userData.topmmr(), userData.mmr()) : userData.mmr());
}

}  // namespace Orvanta::Backend
