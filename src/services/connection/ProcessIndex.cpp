#include "connection/ProcessIndex.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <optional>

#include "core/GameInstance.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

// Reserves the lowest number that no other running copy of the game has. To reserve the number 3, a copy
// locks the byte with the index 3 in a file. The system releases the lock when the process ends, even if it
// crashes.
class ReservedIndex {
public:
    ReservedIndex() {
        const std::string path = DataFolder() + "/games";
        _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        if (_file < 0) return;
        while (!TryToReserve()) ++Index;
    }
    ~ReservedIndex() {
        if (_file >= 0) close(_file);
    }
    ReservedIndex(const ReservedIndex&) = delete;
    ReservedIndex& operator=(const ReservedIndex&) = delete;

    int Index = 0;

private:
    // Returns false if another copy of the game has reserved the index.
    bool TryToReserve() const {
        struct flock byte {};
        byte.l_type = F_WRLCK;
        byte.l_whence = SEEK_SET;
        byte.l_start = Index;
        byte.l_len = 1;
        const bool hasFailed = fcntl(_file, F_OFD_SETLK, &byte) != 0;
        // Other errors don't count, because some file systems don't support locks.
        const bool isLockedByOther = hasFailed && (errno == EAGAIN || errno == EACCES);
        return !isLockedByOther;
    }

    int _file;
};

PerGameInstance<std::optional<ReservedIndex>> reservedIndex;

}  // namespace

int ProcessIndex() {
    if (!*reservedIndex) reservedIndex->emplace();
    return (*reservedIndex)->Index;
}

}  // namespace Orvanta
