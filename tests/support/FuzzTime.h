#pragma once

#include <chrono>
#include <cstdlib>

namespace Orvanta {

// Limits a fuzz test to 0.3 seconds, or to the environment variable FUZZ_SECONDS.
class FuzzTime {
public:
    bool IsOver() const { return Clock::now() >= _end; }

private:
    using Clock = std::chrono::steady_clock;

    static double SecondsToRun() {
        const char* seconds = std::getenv("FUZZ_SECONDS");
        return seconds ? std::atof(seconds) : 0.3;
    }
    Clock::time_point _end = Clock::now() + std::chrono::milliseconds(int64_t(SecondsToRun() * 1000));
};

}  // namespace Orvanta
