#include "storage/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <stdexcept>

#include "core/Files.h"
#include "core/Text.h"

namespace Orvanta {

// The lock file is never deleted. Otherwise one process could lock the deleted file, and another a new one.
FolderLock::FolderLock(const std::string& folder) {
    MakeFolder(folder);
    const std::string path = folder + "/lock";
    _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const bool isLocked = _file >= 0 && TEMP_FAILURE_RETRY(flock(_file, LOCK_EX)) == 0;
    if (isLocked) return;
    const int error = errno;
    if (_file >= 0) close(_file);
    throw std::runtime_error(Format("can't lock {0}: {1}", path, std::strerror(error)));
}

FolderLock::~FolderLock() {
    close(_file);
}

}  // namespace Orvanta
