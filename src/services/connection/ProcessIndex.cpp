#include "connection/ProcessIndex.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <optional>

#include "core/GameInstance.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

// Reserves the lowest free number by locking the byte at this position of a file. The system releases the
// lock when the process ends, even if it crashes.
class NumberedPlace {
public:
    NumberedPlace() {
        const std::string path = DataFolder() + "/games";
        _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        while (_file >= 0 && IsTaken()) ++Number;
    }
    ~NumberedPlace() {
        if (_file >= 0) close(_file);
    }
    NumberedPlace(const NumberedPlace&) = delete;
    NumberedPlace& operator=(const NumberedPlace&) = delete;

    int Number = 0;

private:
    // Returns false if the file system doesn't support locks; then all games have the number 0.
    bool IsTaken() const {
        struct flock place {};
        place.l_type = F_WRLCK;
        place.l_whence = SEEK_SET;
        place.l_start = Number;
        place.l_len = 1;
        return fcntl(_file, F_OFD_SETLK, &place) != 0 && (errno == EAGAIN || errno == EACCES);
    }

    int _file;
};

const PerGame<std::optional<NumberedPlace>> own;

}  // namespace

int ProcessIndex() {
    if (!*own) own->emplace();
    return (*own)->Number;
}

}  // namespace Orvanta
