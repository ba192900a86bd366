#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class StageDifficulty { Easy, Normal, Hard };

// A map of the game's own that one runner takes alone, against the clock. For the backend to offer.
struct SoloMapData {
    std::string DocId = Column("doc_id").Filled();  // of a stage, its theme and number: Prologue-01
    std::string MapName = Column("map_name").Filled();
    StageDifficulty Difficulty = Column("difficulty");
    std::string Tag = Column("tag").In(Texts);  // what it is about, shown with the stage
    float TimeLimit = Column("time_limit");     // seconds
    int SuperCoins = Column("super_coins");     // to be found in it
};

namespace DataManager {
inline const Table<SoloMapData, &SoloMapData::DocId> Stages{"Stages"};
inline const Table<SoloMapData, &SoloMapData::DocId> DailyPuzzles{"DailyPuzzles"};    // take turns
inline const Table<SoloMapData, &SoloMapData::DocId> ChallengeMaps{"ChallengeMaps"};  // of endless runs
}  // namespace DataManager

}  // namespace Orvanta
