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

// The public keys that verify the ID tokens of other services. Each service publishes its keys on the web.
// When a sign-in needs a key, it is downloaded in another thread, so that other calls don't wait.
class PublishedKeys {
public:
    struct KeyId {
        std::string Issuer, Id;
    };

    ~PublishedKeys() { End(); }
    void End();  // stops waiting for downloads and calls all callbacks at once

    // Downloads the issuer's keys unless this key is known. Calls `onReady` when Find can be called: at once,
    // or later from another thread. `clientAddress` is an IP address, for the rate limit.
    void Fetch(const KeyId& key, const std::string& clientAddress, std::function<void()> onReady);
    // Returns the key as JSON. Throws a Refusal if the issuer has no such key, or if its keys couldn't be
    // downloaded.
    std::string Find(const KeyId& id);

private:
    using Clock = std::chrono::steady_clock;
    struct KeySet {
        std::map<std::string, std::string> Keys;  // by id
        Clock::time_point LastDownload{};
        RecentEvents Downloads;  // by the client's IP address
        // The callbacks of Fetch that wait for the current download. Empty if no download is in progress.
        std::vector<std::function<void()>> WaitingForDownload;

        bool IsFresh() const;
    };
    // Downloads JSON in another thread, which then calls `handle`. If the download fails, calls RunCallbacks
    // instead, so that no sign-in waits for the issuer's keys any longer.
    void Download(const std::string& issuer, std::string url, std::function<void(const Json&)> handle);
    void StoreKeys(const std::string& issuer, const Json& keys);
    void RunCallbacks(const std::string& issuer);

    std::mutex _guard;
    std::map<std::string, KeySet> _keySets;  // by issuer
    bool _isStopped = false;
    WebThread _web;  // the last member, because its thread uses the others
};

}  // namespace Orvanta::Backend
