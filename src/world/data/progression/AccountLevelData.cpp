#include "data/progression/AccountLevelData.h"

#include "data/progression/ExpOfSection.h"

namespace Orvanta {

const AccountLevelData& AccountLevelData::At(float exp) {
    const AccountLevelData* reached = nullptr;
    for (const auto& [number, level] : DataManager::AccountLevelData)
        if (!reached || float(level.RequiredExp) <= exp) reached = &level;
    if (!reached) throw std::runtime_error("AccountLevelData.tsv has no levels");
    return *reached;
}

float DataManager::GetRequiredExpOfAccountLevelSection(int accountLevel) {
    return ExpOfSection(AccountLevelData.Find(accountLevel), AccountLevelData.Find(accountLevel + 1));
}

}  // namespace Orvanta
