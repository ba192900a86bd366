#pragma once

#include "hosted/AccountProvider.h"

namespace Orvanta {

// Google's accounts: the player signs in on its page, in the browser, and the game never sees a password. Only regions that
// name a client there have them.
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
