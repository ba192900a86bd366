#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class StageDifficulty { Easy, Normal, Hard };

// An official map for solo runs against the clock, which the backend offers to players.
struct SoloMapData {
    std::string DocId = Column("doc_id").Filled();  // the map's id, such as "Prologue-01"
    std::string MapName = Column("map_name").Filled();
    StageDifficulty Difficulty = Column("difficulty");
    std::string Tag = Column("tag").In(Texts);  // the topic of the stage, for display
    float TimeLimit = Column("time_limit");     // seconds
    int SuperCoins = Column("super_coins");     // number of them in the map
};

namespace DataManager {
inline const Table<SoloMapData, &SoloMapData::DocId> Stages{"Stages"};
inline const Table<SoloMapData, &SoloMapData::DocId> DailyPuzzles{"DailyPuzzles"};    // one per day, in turn
inline const Table<SoloMapData, &SoloMapData::DocId> ChallengeMaps{"ChallengeMaps"};  // for endless runs
}  // namespace DataManager

}  // namespace Orvanta
