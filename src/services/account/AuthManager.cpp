#include "account/AuthManager.h"

#include "account/BackendLink.h"
#include "account/OVServiceEndpointFactory.h"
#include "calls/Identity.h"
#include "calls/Session.h"
#include "calls/SignInNonce.h"
#include "connection/AccountSecret.h"
#include "connection/KnownServers.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "hosted/Analytics.h"
#include "hosted/PushMessages.h"

namespace Orvanta {

// Returns the address of the current backend. Empty if that is the game's own backend.
static std::string CurrentAddress() {
    return OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr;
}

static std::string CurrentBackendName() {
    return KnownServers::BackendNameOf(CurrentAddress());
}

Task<> AuthManager::AnonymousSignin() {
    return IsSignedIn() ? Task<>() : RequestToken();
}

// Gets a new token from the backend. If a request for a token is already in progress, returns its task.
Task<> AuthManager::RequestToken() {
    if (_tokenRequest.Done()) _tokenRequest = SignInWithStoredSecret();
    return _tokenRequest;
}

Task<> AuthManager::SignInWithStoredSecret() {
    const identity::SignInRequest withoutSecret;  // SignInAtBackend adds the stored secret
    return SignInAtBackend(withoutSecret);
}

Task<> AuthManager::UseExternalAccount(const Pluggable<AccountProvider>& provider, Purpose purpose) {
    const bool isLink = purpose == Purpose::Link;
    // A secret lets this device open one account. A link keeps the current account, so it also keeps the
    // secret. A sign-in may open another account, so it needs a new one.
    const std::string secret = isLink ? _secret : CreateSecret();
    // The nonce makes the ID token valid only together with this secret, and only at this backend.
    const std::string nonce = SignInNonce(secret, CurrentBackendName());
    const Task<std::string> externalSignIn = provider->SignIn(nonce);
    identity::SignInRequest request;
    request.set_secret(secret);
    request.set_idtoken(co_await externalSignIn);
    request.set_provider(provider->Name());
    request.set_link(isLink);
    const Task<> signIn = SignInAtBackend(request);
    co_await signIn;
    Analytics::LogEvent(Format(isLink ? "ov_auth_{0}_link" : "ov_auth_{0}_signin", request.provider()));
}

// Stores the secret of the account to which the player has just signed in. For each backend, this device can
// have two files with secrets: one for an account that is linked to an external account, and one for the
// device account. If an account has been linked or unlinked, its secret is moved to the other file.
static void StoreSecret(const std::string& backendName, const identity::SignInRequest& request,
    const identity::SignInResponse& response) {
    const bool usesExternalAccount = !request.provider().empty();
    const bool hasNewSecret = usesExternalAccount && !request.link();  // created by UseExternalAccount
    if (hasNewSecret) return StoreLinkedAccount(backendName, request.secret());
    if (response.linkedemail().empty()) return MarkAccountUnlinked(backendName, request.secret());
    MarkAccountLinked(backendName, request.secret());
}

// Writes the secret that this device has stored for the backend into the request.
static void FillInStoredSecret(identity::SignInRequest& request, const std::string& backendName) {
    // If the linked account has been deleted, the backend must not create a new account for its secret, but
    // send an empty response. The field `isguest` requests that, despite its name.
    const bool mustAccountExist = HasLinkedAccount(backendName);
    request.set_isguest(mustAccountExist);
    request.set_secret(AccountSecret(backendName));
}

// Returns whether the request has used the secret of a linked account that doesn't exist any more.
static bool IsLinkedAccountDeleted(
    const identity::SignInRequest& request, const identity::SignInResponse& response) {
    const bool mustAccountExist = request.isguest();  // see FillInStoredSecret
    return mustAccountExist && response.userid().empty();
}

// Throws if the backend has opened no account. Also throws if an external account couldn't be linked to the
// current account, because it is already linked to another one.
void AuthManager::RequireSuccess(
    const identity::SignInRequest& request, const identity::SignInResponse& response) const {
    if (response.userid().empty() || response.token().empty())
        throw RpcError(StatusCode::Unauthenticated, "the backend's response has no user id or no token");
    if (request.link() && response.userid() != _userId)
        throw RpcError(StatusCode::AlreadyExists, "the external account is linked to another game account");
}

// Signs in and stores the account's secret and the new token. A request without a secret uses the secret that
// is stored on this device.
Task<> AuthManager::SignInAtBackend(identity::SignInRequest request) {
    const std::string address = CurrentAddress(), backendName = KnownServers::BackendNameOf(address);
    if (request.secret().empty()) FillInStoredSecret(request, backendName);
    const Task<identity::SignInResponse> call =
        BackendLink::Instance().Call(Calls::Identity::SignIn, request, {}, CancelledBySignOut());
    const identity::SignInResponse response = co_await call;
    if (IsLinkedAccountDeleted(request, response)) {
        ForgetLinkedAccount(request.secret());  // so the next sign-in opens the device account
        const Task<> deviceSignIn = SignInWithStoredSecret();
        co_return co_await deviceSignIn;
    }
    RequireSuccess(request, response);
    StoreSecret(backendName, request, response);  // it is valid even if the next check fails

    const bool wasSignedIn = IsSignedIn(), usesExternalAccount = !request.provider().empty();
    const bool isSameBackend = address == _backendAddress;
    const bool isTokenRenewal = wasSignedIn && isSameBackend && !usesExternalAccount;
    // A token is renewed with the stored secret. That secret may open another account by now, for example
    // because the player has signed in to one in another window of the game.
    const bool hasAccountChanged = isTokenRenewal && response.userid() != _userId;
    if (hasAccountChanged) {
        Post(OtherAccountEvent{});
        throw RpcError(StatusCode::Unauthenticated, "this device now opens another account");
    }
    SetSession(address, request, response);
    if (wasSignedIn) co_return;
    Analytics::LogEvent("login");
    if (!usesExternalAccount) Analytics::LogEvent("ov_auth_anonymous_signin");
    RegisterForPush();
}

void AuthManager::SetSession(const std::string& backendAddress, const identity::SignInRequest& request,
    const identity::SignInResponse& response) {
    _backendAddress = backendAddress;
    _userId = response.userid();
    _secret = request.secret();
    _deviceId = DeviceId();
    _linkedEmail = response.linkedemail();
    _headersWithToken = {{"token", response.token()}, {"device", _deviceId}};
    _lastTokenRefreshTime = Time().UtcNow();
}

std::string AuthManager::Uid() const {
    return Format("{0}:{1}", _userId, _deviceId);
}

Task<CallHeaders> AuthManager::EnsureValidToken() {
    constexpr double refreshInterval = 15 * 60;  // seconds
    // If the player is just signing in, IsSignedIn returns false until the sign-in is done.
    if (!_tokenRequest.Done()) co_await _tokenRequest;
    if (!IsSignedIn()) throw RpcError(StatusCode::Unauthenticated, "User is null");
    const double tokenAge = Time().UtcNow().SecondsSince(_lastTokenRefreshTime);
    const bool isClockSetBack = tokenAge < 0;  // if so, the token's age is unknown
    const bool isTokenOfOtherBackend = _backendAddress != CurrentAddress();
    if (tokenAge >= refreshInterval || isClockSetBack || isTokenOfOtherBackend) {
        const Task<> renewal = RequestToken();
        co_await renewal;
    }
    co_return _headersWithToken;
}

void AuthManager::SignOut() {
    if (IsSignedIn()) Analytics::LogEvent("ov_auth_signout");
    DeregisterFromPush();
    _userId.clear();
    _secret.clear();
    _linkedEmail.clear();
    _headersWithToken.clear();
    _session = {};  // cancels the player's calls
    Post(SignOutEvent{});
}

void AuthManager::SignOutOfDevice() {
    const std::string backendName = CurrentBackendName();
    if (!GoogleAccounts->IsAvailable())  // the player couldn't open a removed account again
        MarkAccountUnlinked(backendName, AccountSecret(backendName));
    ForgetLinkedAccounts();
    SignOut();
}

bool AuthManager::AccountStaysOnDevice() const {
    const std::string backendName = CurrentBackendName();
    if (!HasLinkedAccount(backendName)) return true;
    // Without Google sign-in, the player could never open a removed account again. So SignOutOfDevice then
    // turns the linked account into the device account, unless this device already has one.
    return !GoogleAccounts->IsAvailable() && !HasAccountSecret(backendName);
}

// Registers this device's push token at the backend, and then stores it in _pushToken. DeregisterFromPush
// does nothing while _pushToken is empty.
Task<> AuthManager::RegisterForPush() {
    const std::string token = Push->Token();
    if (token.empty()) co_return;
    Frontend::RegisterFCMTokenRequest request;
    request.set_fcmtoken(token);
    const auto call = BackendLink::Instance().Call(
        Calls::Session::RegisterFCMToken, request, _headersWithToken, CancelledBySignOut());
    co_await call;
    _pushToken = token;
}

// Asks the backend to send no more push messages to this device. Doesn't wait for the response, so that the
// player can sign out without a connection.
void AuthManager::DeregisterFromPush() {
    if (_pushToken.empty()) return;
    const bool hasRegionChanged = _backendAddress != CurrentAddress();
    if (hasRegionChanged) return;  // the current backend doesn't have the token
    Frontend::DeregisterFCMTokenRequest request;
    request.set_fcmtoken(std::exchange(_pushToken, {}));
    const CancelToken neverCancelled;
    BackendLink::Instance().Call(
        Calls::Session::DeregisterFCMToken, request, _headersWithToken, neverCancelled);
}

}  // namespace Orvanta
