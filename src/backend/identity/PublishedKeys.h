#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "core/Json.h"
#include "rules/RecentEvents.h"
#include "web/WebThread.h"

namespace Orvanta::Backend {

// The keys by which services sign what they say of their accounts. They are asked for when somebody needs one, beside the calls.
class PublishedKeys {
public:
    struct Name {
        std::string Issuer, Id;
    };

    ~PublishedKeys() { End(); }
    void End();  // whoever still waits goes on without

    // Calls `goOn` as soon as Find knows all that it can: at once, or later from another thread. `machine` wants to know.
    void Await(const Name& key, const std::string& machine, std::function<void()> goOn);
    // As JSON. Refused if there is none, or if they can't be had now.
    std::string Find(const Name& key);

private:
    using Clock = std::chrono::steady_clock;
    struct Ring {
        std::map<std::string, std::string> Keys;  // by id
        Clock::time_point Heard{};
        RecentEvents Asked;                          // by the machine for which it was
        std::vector<std::function<void()>> Waiting;  // for the answer; nobody has asked if there are none

        bool IsFresh() const;
    };
    void Get(const std::string& issuer, std::string address, std::function<void(const Json&)> take);
    void Keep(const std::string& issuer, const Json& keys);
    void GoOn(const std::string& issuer);

    std::mutex _guard;
    std::map<std::string, Ring> _rings;  // by issuer
    bool _isOver = false;
    WebThread _web;  // the last member: it uses the others
};

}  // namespace Orvanta::Backend
