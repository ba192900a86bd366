#pragma once

#include <string>

#include "backend/calls/CallHeaders.h"
#include "core/Clock.h"
#include "foundations/Singleton.h"
#include "hosted/AccountProvider.h"

namespace identity {
class SignInRequest;
}

namespace Orvanta {

// The player has signed out. Whoever keeps something of his account forgets it; what belongs to the machine stays.
struct SignOutNotice {};

// This machine opens another account by now: another window has signed in, or the player's is gone. Nothing more can be asked for.
struct OtherAccountNotice {};

// Who plays here, and the token by which the backend knows him.
class AuthManager final : public Singleton<AuthManager> {
public:
    // As who last played on this device, or as somebody new. Harmless for who is signed in.
    Task<> AnonymousSignin();
    // With an account that he has elsewhere: as whom it opens, or so that it opens his own from now on. Both throw if there is
    // no such service here, if the backend doesn't know it, or if he doesn't sign in there.
    Task<> SignInWith(const Port<AccountProvider>& provider) { return ShowAccountOf(provider, false); }
    Task<> LinkWith(const Port<AccountProvider>& provider) { return ShowAccountOf(provider, true); }
    // Of the account elsewhere that opens his; empty if none does.
    const std::string& LinkedEmail() const { return _linkedEmail; }
    // Ends all that is still asked for him, and posts a SignOutNotice. The backend keeps his account for the next time.
    void SignOut();

    bool IsSignedIn() const { return !_user.empty(); }
    const std::string& User() const { return _user; }  // his id; empty for nobody
    std::string Uid() const;                           // the same in matches: he may play on two devices

    // What goes along with each of his calls.
    Task<CallHeaders> EnsureValidToken();
    CancelToken WhileSignedIn() const { return _session.Token(); }

private:
    Task<> Renew();
    Task<> ShowAccountOf(const Port<AccountProvider>& provider, bool isLink);
    Task<> FetchToken(identity::SignInRequest request);
    Task<> RegisterForPush();

    std::string _server, _user, _device, _linkedEmail, _pushToken;
    CallHeaders _headers;
    DateTime _lastTokenRefreshTime;
    Task<> _renewal;
    CancelSource _session;
};

}  // namespace Orvanta
