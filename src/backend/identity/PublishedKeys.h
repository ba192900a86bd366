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

// The public keys with which other services sign their ID tokens. Downloads them when a sign-in needs them,
// in another thread, so that calls don't wait.
class PublishedKeys {
public:
    struct Name {
        std::string Issuer, Id;
    };

    ~PublishedKeys() { End(); }
    void End();  // stops waiting for downloads and calls all callbacks at once

    // Downloads the issuer's keys unless this key is known. Calls `goOn` when Find can be called: at once, or
    // later from another thread. `machine` is the client's IP address, for the rate limit.
    void Await(const Name& key, const std::string& machine, std::function<void()> goOn);
    // Returns the key as JSON. Throws a Refusal if the issuer has no such key, or if its keys couldn't be
    // downloaded.
    std::string Find(const Name& key);

private:
    using Clock = std::chrono::steady_clock;
    struct Ring {
        std::map<std::string, std::string> Keys;  // by id
        Clock::time_point Heard{};
        RecentEvents Asked;                          // downloads, by the client's IP address
        std::vector<std::function<void()>> Waiting;  // callbacks; empty unless a download is in progress

        bool IsFresh() const;
    };
    void Get(const std::string& issuer, std::string address, std::function<void(const Json&)> take);
    void Keep(const std::string& issuer, const Json& keys);
    void GoOn(const std::string& issuer);

    std::mutex _guard;
    std::map<std::string, Ring> _rings;  // by issuer
    bool _isOver = false;
    WebThread _web;  // the last member, because its thread uses the others
};

}  // namespace Orvanta::Backend
