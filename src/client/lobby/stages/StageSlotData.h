#pragma once

#include <string>
#include <vector>

#include "account/StageEntriesCache.h"
#include "lobby/stages/MapDifficulty.h"

namespace Orvanta {

// A stage with the player's progress, as the card of the stage shows it.
struct StageSlotData {
    std::string DocId;
    int StageOrder = 0;  // the number of the stage in its theme, from 1
    MapDifficulty Difficulty = MapDifficulty::Undecided;
    int CollectCoinsCount = 0;
    int AllCoinsCount = 0;
    bool IsCleared = false;
    bool IsLocked = false;
    bool IsNext = false;         // unlocked, but not cleared yet
    bool IsUnlockStage = false;  // clearing this stage unlocks the other themes
    bool IsLast = false;

    static std::vector<StageSlotData> Of(StageTheme theme);  // in playing order
};

// The super coins of several stages together.
struct StageCoins {
    int StageCount = 0;
    int Collected = 0;  // how many the player has collected
    int All = 0;

    static StageCoins Of(const StageEntriesCache::Entries& stages);
};

std::string GetStageCategoryLocalizedString(StageTheme theme);  // such as "Speed runs"

}  // namespace Orvanta
