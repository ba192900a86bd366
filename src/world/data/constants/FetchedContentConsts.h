#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// How much content the game takes from the server where one plays.
struct FetchedContentConsts {
    int MostFiles = Column("most_files");
    int MostBytesOfFile = Column("most_bytes_of_file");
    int MostBytes = Column("most_bytes");
    int KeptDays = Column("kept_days");    // unused
    int KeptBytes = Column("kept_bytes");  // of all servers together; beyond that the longest unused goes
    int Tries = Column("tries");           // if the line breaks; each goes on where the one before has ended
    float Pause = Column("pause");         // seconds between two of them
};

namespace DataManager {
inline const NamedValues<FetchedContentConsts> FetchedContentConsts{"FetchedContentConsts"};
}

}  // namespace Orvanta
