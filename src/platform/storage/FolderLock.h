#pragma once

#include <string>

namespace Orvanta {

// As long as one lives, nobody else gets one for the same folder, in this process or another. For what several games
// would otherwise set up at the same time.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);  // makes the folder, and waits for its turn
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _file;
};

}  // namespace Orvanta
