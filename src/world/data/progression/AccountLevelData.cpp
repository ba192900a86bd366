#include "data/progression/AccountLevelData.h"

#include "data/progression/ExpOfSection.h"

namespace Orvanta {

float DataManager::GetRequiredExpOfAccountLevelSection(int accountLevel) {
    return ExpOfSection(AccountLevelData.Find(accountLevel), AccountLevelData.Find(accountLevel + 1));
}

}  // namespace Orvanta
