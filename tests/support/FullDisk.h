#pragma once

#include <sys/resource.h>

#include <csignal>
#include <cstddef>

namespace Orvanta {

// While a FullDisk exists, no file can grow beyond the given size.
class FullDisk {
public:
    explicit FullDisk(size_t bytes) {
        getrlimit(RLIMIT_FSIZE, &_previousLimit);
        const rlimit full{bytes, _previousLimit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_previousLimit);
        signal(SIGXFSZ, _previousHandler);
    }

private:
    rlimit _previousLimit{};
    // By default, SIGXFSZ ends the process when a write exceeds the limit.
    const sighandler_t _previousHandler = signal(SIGXFSZ, SIG_IGN);
};

}  // namespace Orvanta
