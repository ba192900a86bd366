/*
 * Calls the current thread's hook, if set, with the path that is about to be replaced or deleted,
 * and then makes the change itself.
 */
#include "support/BeforeFileChange.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>

namespace Orvanta {

thread_local std::function<void(const std::string&)>* BeforeFileChange = nullptr;

static void NotifyTest(const char* file) {
    if (BeforeFileChange) (*BeforeFileChange)(file);
}

}  // namespace Orvanta

// These functions replace those of the C library.
extern "C" int rename(const char* from, const char* to) noexcept {
    Orvanta::NotifyTest(to);
    // A call to rename here would recurse without end.
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" int unlink(const char* file) noexcept {
    Orvanta::NotifyTest(file);
    return unlinkat(AT_FDCWD, file, 0);
}
