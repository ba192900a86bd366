#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// Thrown if the player has declined to sign in, or hasn't done it in time.
struct SignInDeclined final : std::runtime_error {
    SignInDeclined() : std::runtime_error("the player hasn't signed in") {}
};

// A service with accounts, such as Google. Players can link an account of the service to their game account,
// and then use it to open the game account on another device.
class AccountProvider : public HostedService {
public:
    virtual std::string Name() { return {}; }  // used in the protocol and in analytics events
    // Lets the player sign in at the service. Returns an ID token for the backend, which contains the nonce.
    // Keep the token secret, because it can be used to sign in. Throws SignInDeclined if the sign-in is
    // declined or takes too long, a WebError if the service can't be reached, or Cancelled if the player
    // returns to the game without signing in.
    virtual Task<std::string> SignIn(std::string /*nonce*/) {
        throw NotAvailable("Accounts of other services");
        co_return {};
    }
};

inline const Pluggable<AccountProvider> GoogleAccounts, AppleAccounts;

}  // namespace Orvanta
