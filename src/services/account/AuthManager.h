#pragma once

#include <string>

#include "connection/calls/CallHeaders.h"
#include "core/Clock.h"
#include "foundations/Singleton.h"
#include "hosted/AccountProvider.h"

namespace identity {
class SignInRequest;
}

namespace Orvanta {

// The player has signed out. Whoever keeps something of the account forgets it; what belongs to the machine stays.
struct SignOutEvent {};

// This machine opens another account by now: another window has signed in, or the player's is gone. Nothing more can be asked for.
struct OtherAccountEvent {};

// Who plays here, and the token by which the backend knows them.
class AuthManager final : public Singleton<AuthManager> {
public:
    // As who last played on this device, or as somebody new. Harmless for who is signed in.
    Task<> AnonymousSignin();
    // With an account elsewhere: as whom it opens, or so that it opens the player's own from now on. Both throw if there is
    // no such service here, if the backend doesn't know it, or if the player doesn't sign in there.
    Task<> SignInWith(const Pluggable<AccountProvider>& provider) { return ShowAccountOf(provider, false); }
    Task<> LinkWith(const Pluggable<AccountProvider>& provider) { return ShowAccountOf(provider, true); }
    // Of the account elsewhere that opens this one; empty if none does.
    const std::string& LinkedEmail() const { return _linkedEmail; }
    // Ends all that is still asked for the player, and posts a SignOutEvent. The backend keeps the account for the next time.
    void SignOut();

    // The same for who leaves the machine to somebody else. An account that something else opens, too, isn't opened here any more
    // until its player signs in with that, at no server. The machine's own comes back.
    void LeaveMachine();
    // Whether whoever plays here next would go on with this account.
    bool StaysOnMachine() const;

    bool IsSignedIn() const { return !_user.empty(); }
    const std::string& User() const { return _user; }  // the player's id; empty for nobody
    std::string Uid() const;                           // the same in matches: there may be two devices

    // What goes along with each of the player's calls.
    Task<CallHeaders> EnsureValidToken();
    // Who is signed in has changed elsewhere: the next call asks for a new token first, and hears it.
    void OutdateToken() { _lastTokenRefreshTime = {}; }
    CancelToken WhileSignedIn() const { return _session.Token(); }

private:
    Task<> Renew();
    Task<> ShowAccountOf(const Pluggable<AccountProvider>& provider, bool isLink);
    Task<> FetchToken(identity::SignInRequest request);
    Task<> RegisterForPush();

    std::string _server, _user, _device, _linkedEmail, _pushToken;
    std::string _secret;  // the player's; another window may have signed in somebody else since
    CallHeaders _headers;
    DateTime _lastTokenRefreshTime;
    Task<> _renewal;
    CancelSource _session;
};

}  // namespace Orvanta
