/*
 * Answers questions about an account from its stored fields without changing them. The questions
 * about heroes and skins go through GetHeroData, which searches the account's own list, while the
 * game's tables supply the experience a level requires and a hero's default skin. The questions
 * about tasks read the sign of the number stored in ClaimableTasks.
 */
#include "account/UserData.h"

#include <algorithm>
#include <cmath>

#include "data/heroes/HeroData.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/MasteryLevelData.h"

namespace Orvanta {

std::string InPlayersLanguage(const std::string& text) {
    return LocalizationManager::Storage.Find(text) ? LocalizationManager::Get(text) : text;
}

// Returns how much experience the player has gained since reaching this level. If `level` is null, because
// the table doesn't contain the level, returns the total experience.
template <class Level>
static float ExpSince(const Level* level, float totalExp) {
    // With 500 required, a total of 620 gives 120. A total of 480 would give -20, so it is raised
    // to 0.
    return level ? std::max(totalExp - float(level->RequiredExp), 0.f) : totalExp;
}

float UserData::HeroData::ExpFromCurLevel() const {
    return ExpSince(DataManager::GetMasteryLevelData(HeroId, MasteryLevel), MasteryExp);
}

float UserData::ExpFromCurLevel() const {
    return ExpSince(DataManager::AccountLevelData.Find(AccountLevel), Exp);
}

int UserData::MmrToTrophies(float mmr) {
    constexpr int trophiesAtZero = 3000;
    constexpr float trophiesPerPoint = 14;
    // Rounds down, also below zero, where a plain conversion to int would round up: -0.1 gives
    // -1.4, then -2, so 2998 trophies.
    return int(std::floor(mmr * trophiesPerPoint)) + trophiesAtZero;
}

int UserData::GetTrophiesDiff(float mmrBeforeMatch, float mmrDiff) {
    // Subtracts the rounded totals, so the result equals the change in the number shown. From 0.05
    // with a gain of 0.05, the totals are 3000 and 3001, so the result is 1, although 0.05 alone
    // is worth less than one trophy.
    return MmrToTrophies(mmrBeforeMatch + mmrDiff) - MmrToTrophies(mmrBeforeMatch);
}

double UserData::TimeUntilNextDay() const {
    return Time().SecondsUntil(WelcomeAttendanceExpiration);
}

const UserData::HeroData* UserData::GetHeroData(int heroId) const {
    const auto hero = std::ranges::find(Heroes, heroId, &HeroData::HeroId);
    // The returned pointer refers to an element of Heroes, so it is valid only as long as that
    // vector isn't changed.
    return hero == Heroes.end() ? nullptr : &*hero;
}

bool UserData::OwnsHero(int heroId) const {
    const HeroData* owned = GetHeroData(heroId);
    return owned && owned->Level > 0;
}

int UserData::GetHeroEquippedSkin(int heroId) const {
    const HeroData* owned = GetHeroData(heroId);
    // A stored skin of 0 stands for the default skin, so it takes the same path as a hero that
    // isn't in the account.
    if (owned && owned->SelectedSkinId) return owned->SelectedSkinId;
    const Orvanta::HeroData* hero = DataManager::GetHero(heroId);
    return hero ? hero->DefaultSkin : 0;
}

bool UserData::HasHeroSkin(int heroId, int skinId) const {
    const HeroData* owned = GetHeroData(heroId);
    return owned && std::ranges::count(owned->OwnedSkinIds, skinId);
}

int UserData::Lives(MatchType match) const {
    if (match == MatchType::DailyPuzzle) return DailyPuzzleLifeCount;
    return IsChallengeMatch(match) ? ChallengeOf(match).LifeCount : 0;
}

const Challenge& UserData::ChallengeOf(MatchType match) const {
    if (match == MatchType::ChallengeEasy) return ChallengeEasy;
    // Every other type ends up at ChallengeHard, so check IsChallengeMatch first, as Lives does.
    return match == MatchType::ChallengeNormal ? ChallengeNormal : ChallengeHard;
}

bool UserData::HasClaimable(std::string_view taskId) const {
    const int* state = ClaimableTasks.Find(taskId);
    // An id that the account doesn't contain counts as neither claimable nor claimed.
    return state && *state > 0;
}

bool UserData::HasClaimed(std::string_view taskId) const {
    constexpr int claimed = -1;
    const int* state = ClaimableTasks.Find(taskId);
    return state && *state == claimed;
}

std::vector<std::string> UserData::AllClaimableTaskIds() const {
    std::vector<std::string> ids;
    for (const auto& [id, state] : ClaimableTasks)
        if (state > 0) ids.push_back(id);
    return ids;
}

}  // namespace Orvanta
