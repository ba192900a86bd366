#pragma once

#include <string>
#include <vector>

#include "account/StageEntriesCache.h"
#include "lobby/stages/MapDifficulty.h"

namespace Orvanta {

// What a stage's place on the way shows.
struct StageSlotData {
    std::string DocId;
    int StageOrder = 0;  // from 1
    MapDifficulty Difficulty = MapDifficulty::Undecided;
    int CollectCoinsCount = 0;
    int AllCoinsCount = 0;
    bool IsCleared = false;
    bool IsLocked = false;
    bool IsNext = false;         // open, and not cleared yet
    bool IsUnlockStage = false;  // opens the other themes
    bool IsLast = false;

    static std::vector<StageSlotData> Of(StageTheme theme);
};

// Of some stages together.
struct StageCoins {
    int Stages = 0, Collected = 0, All = 0;

    static StageCoins Of(const StageEntriesCache::Entries& stages);
};

std::string GetStageCategoryLocalizedString(StageTheme theme);  // "Speed runs"

}  // namespace Orvanta
