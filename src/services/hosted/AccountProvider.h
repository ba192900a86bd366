#pragma once

#include "hosted/HostedService.h"
#include "ports/Port.h"
#include "tasks/Task.h"

namespace Orvanta {

// Accounts that players have elsewhere, by which they find their own again on another device.
class AccountProvider : public HostedService {
public:
    virtual std::string Name() { return {}; }  // "google", as backends and designers know it
    // The player signs in there. The answer shows a backend who it is, and is a secret.
    virtual Task<std::string> SignIn() {
        throw NotAvailable("Accounts of other services");
        co_return {};
    }
};

inline const Port<AccountProvider> GoogleAccounts, AppleAccounts;

}  // namespace Orvanta
