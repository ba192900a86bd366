#pragma once

#include "hosted/HostedService.h"
#include "interfaces/Pluggable.h"
#include "tasks/Task.h"

namespace Orvanta {

// The player didn't want to, or has forgotten it.
struct NobodySignedIn final : std::runtime_error {
    NobodySignedIn() : std::runtime_error("nobody has signed in there") {}
};

// Accounts that players have elsewhere, by which they find their own again on another machine.
class AccountProvider : public HostedService {
public:
    virtual std::string Name() { return {}; }  // "google", as backends and designers know it
    // The player signs in there. The answer shows a backend who that is. It is a secret, and vouches for the nonce as well.
    // Throws NobodySignedIn, a WebError if the service can't be reached, or Cancelled if the player comes back without.
    virtual Task<std::string> SignIn(std::string /*nonce*/) {
        throw NotAvailable("Accounts of other services");
        co_return {};
    }
};

inline const Pluggable<AccountProvider> GoogleAccounts, AppleAccounts;

}  // namespace Orvanta
