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

// Knows players by the secrets that their machines keep, and then for a while by the tokens that they get for them. On another
// machine, an account that they have elsewhere says who they are.
class SignIns {
public:
    SignIns(Database& store, PublishedKeys& keys, std::chrono::seconds tokenLifetime)
        : _store(store),
          _keys(keys),
          _tokenLifetime(tokenLifetime) {}

    // A secret that nobody has yet makes a new account. What the player shows of an account elsewhere counts only if the key
    // that has signed it is known by now.
    identity::SignInResponse Answer(
        const identity::SignInRequest& request, const std::string& machine, bool isStranger);
    static PublishedKeys::Name KeyFor(const identity::SignInRequest& request);
    std::string OwnerOf(std::string_view token);  // or it is refused
    // As what players know this backend, beside the addresses in StageInfo. Their own game's has no name.
    std::vector<std::string> Names{""};

private:
    struct Person {
        std::string Issuer, Id, Email;
    };
    Person PersonIn(const identity::SignInRequest& request);
    bool IsForHere(const IdToken& token, const std::string& secret) const;
    std::string OwnerThrough(const Person& elsewhere, const std::string& present, bool isToLink);
    void CheckNewcomer(const std::string& machine);
    std::string AddAccount();
    std::string NewTokenFor(const std::string& owner, Moment now, Moment expiration);

    Database& _store;
    PublishedKeys& _keys;
    std::chrono::seconds _tokenLifetime;
    RecentEvents _newcomers;  // by the machine that they come from
};

}  // namespace Orvanta::Backend
