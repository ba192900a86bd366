#pragma once

#include <chrono>
#include <string>
#include <string_view>

#include "rules/Lately.h"

namespace identity {
class SignInRequest;
class SignInResponse;
}  // namespace identity

namespace Orvanta::Backend {

class Database;

// Knows players by the secrets that their devices keep, and then for a while by the tokens that they get for them.
class SignIns {
public:
    SignIns(Database& store, std::chrono::seconds tokenLifetime)
        : _store(store),
          _tokenLifetime(tokenLifetime) {}

    // A secret that nobody has yet makes a new account.
    identity::SignInResponse Answer(
        const identity::SignInRequest& request, const std::string& machine, bool isStranger);
    std::string OwnerOf(std::string_view token);  // or it is refused

private:
    void CheckNewcomer(const std::string& machine);
    std::string AddAccount(std::string_view secretHash);

    Database& _store;
    std::chrono::seconds _tokenLifetime;
    Lately _newcomers;  // by the machine that they come from
};

}  // namespace Orvanta::Backend
