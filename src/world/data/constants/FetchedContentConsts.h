#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// Limits for the content that the game downloads from the server on which the player plays.
struct FetchedContentConsts {
    int MaxFiles = Column("most_files");
    int MaxBytesPerFile = Column("most_bytes_of_file");
    int MaxBytes = Column("most_bytes");
    int KeptDays = Column("kept_days");  // until a server's unused content is deleted
    // The maximum size of the stored content of all servers together. If there is more, the content that was
    // used least recently is deleted.
    int KeptBytes = Column("kept_bytes");
    int Tries = Column("tries");    // attempts per file; each continues where the last one stopped
    float Pause = Column("pause");  // seconds between two attempts
};

namespace DataManager {
inline const NamedValues<FetchedContentConsts> FetchedContentConsts{"FetchedContentConsts"};
}

}  // namespace Orvanta
