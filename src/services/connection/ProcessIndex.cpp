#include "connection/ProcessIndex.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <optional>

#include "core/GameInstance.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

// Reserves the lowest number that no other game has, by locking the byte at this position of a file. The
// system releases the lock when the process ends, even if it crashes.
class ReservedIndex {
public:
    ReservedIndex() {
        const std::string path = DataFolder() + "/games";
        _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        while (_file >= 0 && IsReservedByOther()) ++Index;
    }
    ~ReservedIndex() {
        if (_file >= 0) close(_file);
    }
    ReservedIndex(const ReservedIndex&) = delete;
    ReservedIndex& operator=(const ReservedIndex&) = delete;

    int Index = 0;

private:
    // Returns whether another game has locked the byte at Index. Without support for locks in the file
    // system, that is always false, so every game gets the index 0.
    bool IsReservedByOther() const {
        struct flock byte {};
        byte.l_type = F_WRLCK;
        byte.l_whence = SEEK_SET;
        byte.l_start = Index;
        byte.l_len = 1;
        return fcntl(_file, F_OFD_SETLK, &byte) != 0 && (errno == EAGAIN || errno == EACCES);
    }

    int _file;
};

const PerGame<std::optional<ReservedIndex>> reservedIndex;

}  // namespace

int ProcessIndex() {
    if (!*reservedIndex) reservedIndex->emplace();
    return (*reservedIndex)->Index;
}

}  // namespace Orvanta
