/*
 * Finds the level that a total of experience reaches, and the experience between two levels.
 */
#include "data/progression/AccountLevelData.h"

#include "data/progression/ExpOfSection.h"

namespace Orvanta {

const AccountLevelData& AccountLevelData::At(float exp) {
    const AccountLevelData* reachedLevel = nullptr;  // the table begins with the lowest level
    // The last level that is reached wins: with levels at 0, 100 and 250, 120 gives the second.
    // The first level is taken unchecked, so too little experience still gives a level.
    for (const auto& [number, level] : DataManager::AccountLevelData)
        if (!reachedLevel || float(level.RequiredExp) <= exp) reachedLevel = &level;
    if (!reachedLevel) throw std::runtime_error("AccountLevelData.tsv has no levels");
    return *reachedLevel;
}

float DataManager::GetRequiredExpOfAccountLevelSection(int accountLevel) {
    return ExpOfSection(AccountLevelData.Find(accountLevel), AccountLevelData.Find(accountLevel + 1));
}

}  // namespace Orvanta
