#include "identity/PublishedKeys.h"

#include <nlohmann/json.hpp>

#include "core/Log.h"
#include "core/Text.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// Keys are downloaded again after an hour, because a service revokes a key by no longer publishing it.
bool PublishedKeys::Ring::IsFresh() const {
    constexpr std::chrono::hours longest{1};
    return Heard != Clock::time_point() && Clock::now() - Heard < longest;
}

void PublishedKeys::Await(const Name& key, const std::string& machine, std::function<void()> goOn) {
    // Downloads per minute and client address. A key that is unknown here may be new, so each unknown key
    // causes a download, and clients can send any number of them.
    constexpr int most = 5;
    const std::string& issuer = key.Issuer;
    std::unique_lock lock(_guard);
    Ring& ring = _rings[issuer];
    const bool isKnown = ring.IsFresh() && ring.Keys.contains(key.Id), isAsked = !ring.Waiting.empty();
    const bool mayAsk = ring.Asked.CountWithin(std::chrono::minutes(1), Now(), machine) < most;
    if (_isOver || isKnown || (!isAsked && !mayAsk)) {
        lock.unlock();
        return goOn();
    }
    ring.Waiting.push_back(std::move(goOn));
    if (isAsked) return;
    ring.Asked.Add(machine, Now());
    lock.unlock();
    Get(issuer, issuer + "/.well-known/openid-configuration", [this, issuer](const Json& service) {
        Get(issuer, Read(service, "jwks_uri", ""), [this, issuer](const Json& keys) { Keep(issuer, keys); });
    });
}

void PublishedKeys::Get(
    const std::string& issuer, std::string address, std::function<void(const Json&)> take) {
    const auto transfer = std::make_shared<WebTransfer>();
    transfer->Address = std::move(address);
    transfer->Timeout = std::chrono::seconds(10);  // the player is waiting
    transfer->MaxBytes = 64 * 1024;                // a dozen keys need a tenth of this
    transfer->OnDone = [this, issuer, take](const std::shared_ptr<WebTransfer>& done) {
        try {
            if (!done->Error.empty()) throw WebError(done->Error);
            take(ParseJson(done->Response.Body, done->Address));
        } catch (const std::exception&) {
            LogCurrentException(Format("Nobody can sign in with an account of {0}", issuer));
            GoOn(issuer);
        }
    };
    const std::lock_guard lock(_guard);
    _web.Start(transfer);
}

void PublishedKeys::Keep(const std::string& issuer, const Json& keys) {
    std::map<std::string, std::string> known;
    for (const Json& key : Member(keys, "keys")) known[Read(key, "kid", "")] = WriteJson(key);
    {
        const std::lock_guard lock(_guard);
        _rings[issuer].Keys = std::move(known);
        _rings[issuer].Heard = Clock::now();
    }
    GoOn(issuer);
}

void PublishedKeys::GoOn(const std::string& issuer) {
    std::vector<std::function<void()>> waiting;
    {
        const std::lock_guard lock(_guard);
        waiting.swap(_rings[issuer].Waiting);
    }
    for (const auto& goOn : waiting) goOn();
}

void PublishedKeys::End() {
    std::vector<std::string> issuers;
    {
        const std::lock_guard lock(_guard);
        _isOver = true;
        for (const auto& [issuer, ring] : _rings) issuers.push_back(issuer);
    }
    for (const std::string& issuer : issuers) GoOn(issuer);
}

std::string PublishedKeys::Find(const Name& name) {
    const std::lock_guard lock(_guard);
    const Ring& ring = _rings[name.Issuer];
    if (!ring.IsFresh())
        throw Refusal(
            grpc::StatusCode::UNAVAILABLE, "the service that knows this account can't be asked now");
    const auto key = ring.Keys.find(name.Id);
    if (key == ring.Keys.end())
        throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "the ID token is signed by a key that nobody knows");
    return key->second;
}

}  // namespace Orvanta::Backend
