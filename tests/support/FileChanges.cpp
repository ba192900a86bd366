/*
 * Tells the calling thread's hook which path is about to change and then makes the change with
 * renameat or unlinkat.
 */
#include "support/FileChanges.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

namespace Orvanta {

thread_local std::function<void(const std::string&)>* FileChanges = nullptr;

static void Tell(const char* file) {
    // A thread that has not set the hook has a null pointer here.
    if (FileChanges) (*FileChanges)(file);
}

}  // namespace Orvanta

// These functions replace those of the C library.
extern "C" int rename(const char* from, const char* to) noexcept {
    Orvanta::Tell(to);
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" int unlink(const char* file) noexcept {
    Orvanta::Tell(file);
    return unlinkat(AT_FDCWD, file, 0);
}
