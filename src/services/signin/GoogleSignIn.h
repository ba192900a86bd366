#pragma once

#include "hosted/AccountProvider.h"

namespace Orvanta {

// Lets players sign in with their Google account. They do that on Google's page in their browser, so that the
// game never sees the password. Available in regions with a GoogleClientId.
class GoogleSignIn final : AccountProvider {
public:
    GoogleSignIn() { GoogleAccounts.Plug(*this); }
    ~GoogleSignIn() override { GoogleAccounts.Unplug(); }

private:
    bool IsAvailable() override;
    std::string Name() override { return "google"; }
    Task<std::string> SignIn(std::string nonce) override;
};

}  // namespace Orvanta
