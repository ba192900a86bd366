/*
 * Looks up mastery levels in a table nested by hero and then level, and measures the experience
 * between two of them.
 */
#include "data/progression/MasteryLevelData.h"

#include "data/progression/ExpOfSection.h"

namespace Orvanta::DataManager {

const Orvanta::MasteryLevelData* GetMasteryLevelData(int heroId, int level) {
    const auto* levels = MasteryLevelData.Find(heroId);
    // An unknown hero gives null, which ExpOfSection counts as 0 experience.
    return levels ? levels->Find(level) : nullptr;
}

float GetRequiredExpOfMasteryLevelSection(int heroId, int masteryLevel) {
    return ExpOfSection(
        GetMasteryLevelData(heroId, masteryLevel), GetMasteryLevelData(heroId, masteryLevel + 1));
}

}  // namespace Orvanta::DataManager
