#include "connection/ProcessIndex.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <optional>

#include "core/GameInstance.h"
#include "storage/DataFolder.h"

namespace Orvanta {

namespace {

// Each game has locked one byte of a file. The system lets go of it, however the game ends.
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
    // Where nothing can be locked, all are the first.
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
