#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <mutex>
#include <string>

namespace Orvanta::Backend {

// How much each machine has under way here, and how often it has asked lately. Behind an address there may be a whole household,
// but no machine can take up all that there is for others. Those on this one may do as they like.
class Visitors {
public:
    // A call or a stream is under way as long as this is kept. None if that would be too much.
    std::shared_ptr<const void> Enter(const std::string& machine);
    // Whether it has gone on and on although that was too much. Each answer costs something, even a refusal.
    bool IsFlood(const std::string& machine);

private:
    using Clock = std::chrono::steady_clock;
    struct Visitor {
        int Open = 0;
        double Credit = 0;  // calls that it may make at once
        Clock::time_point Last;
    };
    void Leave(const std::string& machine);

    std::mutex _guard;
    std::map<std::string, Visitor> _visitors;
};

}  // namespace Orvanta::Backend
