/*
 * Turns the cached stage entries of a theme into values for display. One builder makes a record
 * for each stage, the other adds up the super coins of a whole list, and both take their numbers
 * from the same cache helpers, so cards and totals agree. Nothing is kept between calls: each
 * result is a snapshot, and callers have to build it again after the cache changes.
 */
#include "lobby/stages/StageSlotData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::vector<StageSlotData> StageSlotData::Of(StageTheme theme) {
    const StageEntriesCache& cache = StageEntriesCache::Instance();
    // When the player clears this stage, the other themes are unlocked.
    const std::string idOfStageThatUnlocksThemes = cache.UnlockContentStageDocId();
    std::vector<StageSlotData> slots;
    for (const Commons::MapEntry& stage : cache.GetStageMapEntriesOfTheme(theme)) {
        const bool isCleared = StageEntriesCache::IsStageCleared(stage);
        const bool isLocked = !cache.IsStageUnlocked(stage.docid());
        // The size is read before the record is added, so the first stage gets order 1 and the
        // third gets 3. More than one stage can have IsNext, because it depends only on that
        // stage's own flags.
        slots.push_back({.DocId = stage.docid(),
            .StageOrder = int(slots.size()) + 1,
            .Difficulty = GetMapDifficulty(stage.difficulty()),
            .CollectCoinsCount = stage.myentry().supercoin(),
            .AllCoinsCount = StageEntriesCache::CoinsIn(stage),
            .IsCleared = isCleared,
            .IsLocked = isLocked,
            .IsNext = !isLocked && !isCleared,
            .IsUnlockStage = stage.docid() == idOfStageThatUnlocksThemes});
    }
    // back() is undefined on an empty vector, and a theme without cached stages gives one.
    if (!slots.empty()) slots.back().IsLast = true;
    return slots;
}

StageCoins StageCoins::Of(const StageEntriesCache::Entries& stages) {
    // An empty list leaves all three numbers at 0, so callers check StageCount to tell "no stages"
    // from "no coins".
    StageCoins coins{.StageCount = int(stages.size())};
    for (const Commons::MapEntry& stage : stages) {
        coins.Collected += stage.myentry().supercoin();
        coins.All += StageEntriesCache::CoinsIn(stage);
    }
    return coins;
}

// Returns the name that players see. It says what kind of stages the theme has: AstraTech is "Speed runs".
std::string GetStageCategoryLocalizedString(StageTheme theme) {
    switch (theme) {
        case StageTheme::Prologue:
        case StageTheme::FirstRun:
            return LocalizationManager::Get("stage_category_prologue");
        case StageTheme::AstraTech:
            return LocalizationManager::Get("stage_category_speedrun");
        case StageTheme::Wonderland:
            return LocalizationManager::Get("stage_category_puzzle");
        case StageTheme::FrenZ:
            return LocalizationManager::Get("stage_category_adventure");
        case StageTheme::Invalid:
            break;
    }
    return "";
}

}  // namespace Orvanta
