#pragma once

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

#include "identity/PublishedKeys.h"
#include "rules/RecentEvents.h"

namespace identity {
class SignInRequest;
class SignInResponse;
}  // namespace identity

namespace Orvanta::Backend {

class Database;
class IdToken;

// Signs players in. A client identifies its player by a secret that is stored on the device, and gets a token
// for its other calls. On a new device, players reach their account by signing in with a linked account of
// another service.
class SignIns {
public:
    SignIns(Database& store, PublishedKeys& keys, std::chrono::seconds tokenLifetime)
        : _store(store),
          _keys(keys),
          _tokenLifetime(tokenLifetime) {}

    // Signs in the player to whom the request's secret or ID token belongs, and creates an account if there
    // is none. Before a sign-in with an ID token, PublishedKeys::Fetch must have fetched the token's key (see
    // KeyOf).
    //
    // `address` is the client's IP address. If the client is on another machine, set `isRemote`, which limits
    // the number of new accounts.
    identity::SignInResponse SignIn(
        const identity::SignInRequest& request, const std::string& address, bool isRemote);
    // Returns the id of the public key that verifies the request's ID token. Throws a Refusal if the request
    // has no ID token that was issued for the game.
    static PublishedKeys::KeyId KeyOf(const identity::SignInRequest& request);
    // Returns the id of the player who has signed in. Throws a Refusal if the token is unknown or has
    // expired.
    std::string OwnerOf(std::string_view token);
    // The names by which clients know this backend, besides the addresses in StageInfo. A client that has
    // started the backend itself uses an empty name. ID tokens that were requested for another name are
    // rejected.
    std::vector<std::string> BackendNames{""};

private:
    struct ExternalAccount {  // a player's account at another service
        std::string Issuer, Id, Email;
    };
    ExternalAccount VerifyExternalAccount(const identity::SignInRequest& request);
    bool IsForThisSignIn(const IdToken& token, const std::string& secret) const;
    std::string FindPlayerId(const ExternalAccount& external, const std::string& devicePlayerId);
    void LimitNewAccounts(const std::string& address);
    std::string CreateAccount();
    std::string CreateToken(const std::string& playerId, Moment now, Moment expiration);

    Database& _store;
    PublishedKeys& _keys;
    std::chrono::seconds _tokenLifetime;
    RecentEvents _newAccounts;  // by the client's IP address
};

}  // namespace Orvanta::Backend
