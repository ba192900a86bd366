#pragma once

#include <string>

#include "connection/calls/CallHeaders.h"
#include "core/Clock.h"
#include "foundations/Singleton.h"
#include "hosted/AccountProvider.h"

namespace identity {
class SignInRequest;
class SignInResponse;
}  // namespace identity

namespace Orvanta {

// Posted when the player signs out. Listeners delete everything that belongs to the account, but keep the
// settings of this device.
struct SignOutEvent {};

// Posted when the game notices that this device now uses another account than the one that is signed in. The
// player has signed in or out in another window of the game, or the account has been deleted. The player's
// calls fail from then on.
struct OtherAccountEvent {};

// Signs the player in to the current backend, and has the token that authenticates the player's calls.
class AuthManager final : public Singleton<AuthManager> {
public:
    // Signs in with the account that this device has for the backend, or with a new one. Does nothing if the
    // player is signed in.
    Task<> AnonymousSignin();
    // These functions use an external account, such as the player's Google account. SignInWith opens the game
    // account that is linked to the external account, or a new one. LinkWith links the external account to
    // the player's current game account. Both throw if the service isn't available, if the backend rejects
    // the external account, or if the player doesn't sign in at the service.
    Task<> SignInWith(const Pluggable<AccountProvider>& provider) {
        return UseExternalAccount(provider, Purpose::SignIn);
    }
    Task<> LinkWith(const Pluggable<AccountProvider>& provider) {
        return UseExternalAccount(provider, Purpose::Link);
    }
    // Returns the e-mail address of the linked external account, or the name of the service if the external
    // account has no verified address. Empty if the game account isn't linked.
    const std::string& LinkedEmail() const { return _linkedEmail; }
    // Cancels the player's calls and posts a SignOutEvent. AnonymousSignin can open the same account again.
    void SignOut();

    // Signs out so that another player can use this device. The next player gets the device account, or a new
    // one. Removes the linked accounts of all backends from this device. Their players can open them again by
    // signing in with the external account.
    // Exception: if players can't sign in with Google here, the player couldn't open the current account
    // again. So the current account becomes the device account. If this device already has a device account,
    // the current account is removed all the same.
    void SignOutOfDevice();
    // Returns whether the current account would stay on this device after SignOutOfDevice, so that the next
    // player would get it.
    bool AccountStaysOnDevice() const;

    bool IsSignedIn() const { return !_userId.empty(); }
    const std::string& User() const { return _userId; }  // the player's id; empty if nobody is signed in
    std::string Uid() const;  // the id in matches, "user:device", because a player may use two devices

    // Returns the headers that authenticate the player's calls. Renews the token first if it is old.
    Task<CallHeaders> EnsureValidToken();
    // Makes the next EnsureValidToken renew the token even if it isn't old, which also updates LinkedEmail.
    // Use this when the token may be invalid, or when the player may have linked the account on another
    // device.
    void OutdateToken() { _lastTokenRefreshTime = {}; }
    // Returns a cancel token, which SignOut cancels.
    CancelToken CancelledBySignOut() const { return _session.Token(); }

private:
    enum class Purpose { SignIn, Link };
    Task<> UseExternalAccount(const Pluggable<AccountProvider>& provider, Purpose purpose);
    Task<> RequestToken();
    Task<> SignInWithStoredSecret();
    Task<> SignInAtBackend(identity::SignInRequest request);
    void RequireSuccess(
        const identity::SignInRequest& request, const identity::SignInResponse& response) const;
    void SetSession(const std::string& backendAddress, const identity::SignInRequest& request,
        const identity::SignInResponse& response);
    Task<> RegisterForPush();
    void DeregisterFromPush();

    std::string _backendAddress;  // the backend that has issued the token
    std::string _userId, _deviceId, _linkedEmail;
    std::string _pushToken;  // empty unless the backend has registered it
    // The secret of the current account. The stored secret may differ: another window of the game may have
    // replaced it.
    std::string _secret;
    CallHeaders _headersWithToken;  // for the player's calls
    DateTime _lastTokenRefreshTime;
    Task<> _tokenRequest;   // the last request for a token
    CancelSource _session;  // cancelled when the player signs out
};

}  // namespace Orvanta
