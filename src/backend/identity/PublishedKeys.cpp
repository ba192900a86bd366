#include "identity/PublishedKeys.h"

#include <nlohmann/json.hpp>

#include "core/Log.h"
#include "core/Text.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// Keys are downloaded again after an hour, because a service revokes a key by no longer publishing it.
bool PublishedKeys::KeySet::IsFresh() const {
    constexpr std::chrono::hours maxAge{1};
    return LastDownload != Clock::time_point() && Clock::now() - LastDownload < maxAge;
}

void PublishedKeys::Fetch(const KeyId& key, const std::string& clientAddress, std::function<void()> onReady) {
    const std::string& issuer = key.Issuer;
    std::unique_lock lock(_guard);
    const auto callBackNow = [&lock, &onReady] {
        lock.unlock();
        onReady();  // the caller then calls Find, which throws if the key is missing
    };
    KeySet& keySet = _keySets[issuer];
    const bool isKnown = keySet.IsFresh() && keySet.Keys.contains(key.Id);
    if (_isStopped || isKnown) return callBackNow();
    const bool isDownloading = !keySet.WaitingForDownload.empty();  // started by another sign-in
    if (isDownloading) return keySet.WaitingForDownload.push_back(std::move(onReady));

    // An unknown key may be a new one, so it causes a download. Clients can name any number of unknown keys,
    // so the downloads for each client address are limited.
    constexpr int maxDownloadsPerMinute = 5;
    const int recentDownloads = keySet.Downloads.CountWithin(std::chrono::minutes(1), Now(), clientAddress);
    if (recentDownloads >= maxDownloadsPerMinute) return callBackNow();
    keySet.Downloads.Add(clientAddress, Now());
    keySet.WaitingForDownload.push_back(std::move(onReady));  // called after the download, even if it fails
    lock.unlock();
    // Downloads the issuer's OpenID configuration first, because it contains the address of the keys.
    Download(issuer, issuer + "/.well-known/openid-configuration", [this, issuer](const Json& service) {
        Download(issuer, Read(service, "jwks_uri", ""),
            [this, issuer](const Json& keys) { StoreKeys(issuer, keys); });
    });
}

void PublishedKeys::Download(
    const std::string& issuer, std::string url, std::function<void(const Json&)> handle) {
    const auto transfer = std::make_shared<WebTransfer>();
    transfer->Address = std::move(url);
    transfer->Timeout = std::chrono::seconds(10);  // the player is waiting
    transfer->MaxBytes = 64 * 1024;                // bytes; a dozen keys need a tenth of this
    transfer->OnDone = [this, issuer, handle](const std::shared_ptr<WebTransfer>& finished) {
        try {
            if (!finished->Error.empty()) throw WebError(finished->Error);
            handle(ParseJson(finished->Response.Body, finished->Address));
        } catch (const std::exception&) {
            LogCurrentException(Format("Can't download the signing keys of {0}", issuer));
            RunCallbacks(issuer);
        }
    };
    const std::lock_guard lock(_guard);
    _web.Start(transfer);
}

void PublishedKeys::StoreKeys(const std::string& issuer, const Json& keys) {
    std::map<std::string, std::string> keysById;
    for (const Json& key : Member(keys, "keys")) keysById[Read(key, "kid", "")] = WriteJson(key);
    {
        const std::lock_guard lock(_guard);
        _keySets[issuer].Keys = std::move(keysById);
        _keySets[issuer].LastDownload = Clock::now();
    }
    RunCallbacks(issuer);
}

void PublishedKeys::RunCallbacks(const std::string& issuer) {
    std::vector<std::function<void()>> callbacks;
    {
        const std::lock_guard lock(_guard);
        callbacks.swap(_keySets[issuer].WaitingForDownload);
    }
    for (const auto& callback : callbacks) callback();
}

void PublishedKeys::End() {
    std::vector<std::string> issuers;
    {
        const std::lock_guard lock(_guard);
        _isStopped = true;
        for (const auto& [issuer, keySet] : _keySets) issuers.push_back(issuer);
    }
    for (const std::string& issuer : issuers) RunCallbacks(issuer);
}

std::string PublishedKeys::Find(const KeyId& id) {
    const std::lock_guard lock(_guard);
    const KeySet& keySet = _keySets[id.Issuer];
    if (!keySet.IsFresh())  // the download that Fetch has started has failed, or wasn't allowed
        throw Refusal(
            grpc::StatusCode::UNAVAILABLE, "the keys of this sign-in service can't be downloaded now");
    const auto key = keySet.Keys.find(id.Id);
    if (key == keySet.Keys.end())
        throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "the ID token is signed with an unknown key");
    return key->second;
}

}  // namespace Orvanta::Backend
