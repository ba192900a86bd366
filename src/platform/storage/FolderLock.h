#pragma once

#include <string>

namespace Orvanta {

// An exclusive lock on a folder between threads and processes, held until its destruction. It protects files
// that several running games share.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);  // creates a missing folder, waits for the lock
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _file;  // the descriptor of the lock file
};

}  // namespace Orvanta
