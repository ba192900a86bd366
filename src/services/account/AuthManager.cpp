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

// Returns the address of the current backend, or an empty one for the game's own. Each backend has its own
// accounts and tokens.
static std::string Server() {
    return OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr;
}

Task<> AuthManager::AnonymousSignin() {
    return IsSignedIn() ? Task<>() : RenewToken();
}

// Gets a new token from the backend. If that is already in progress, returns the same task.
Task<> AuthManager::RenewToken() {
    if (_renewal.Done()) _renewal = FetchToken({});
    return _renewal;
}

Task<> AuthManager::UseExternalAccount(const Pluggable<AccountProvider>& provider, Purpose purpose) {
    const bool isLink = purpose == Purpose::Link;
    const std::string backend = KnownServers::BackendNameOf(Server());
    identity::SignInRequest request;
    request.set_secret(isLink ? _secret : CreateSecret());  // a new secret leaves the device account as it is
    const Task<std::string> idToken = provider->SignIn(SignInNonce(request.secret(), backend));
    request.set_idtoken(co_await idToken);
    request.set_provider(provider->Name());
    request.set_link(isLink);
    const Task<> signIn = FetchToken(request);
    co_await signIn;
    Analytics::LogEvent(Format(isLink ? "ov_auth_{0}_link" : "ov_auth_{0}_signin", request.provider()));
}

// Stores the secret of the opened account: as that of a linked account if an external account opens it too,
// and otherwise as that of the device account.
static void StoreSecret(const std::string& backend, const identity::SignInRequest& request,
    const identity::SignInResponse& response) {
    const bool isNewSecret = !request.provider().empty() && !request.link();
    if (isNewSecret) return StoreLinkedAccount(backend, request.secret());
    if (response.linkedemail().empty()) return MarkAccountUnlinked(backend, request.secret());
    MarkAccountLinked(backend, request.secret());
}

// An empty request signs in with the secret that is stored on this device.
Task<> AuthManager::FetchToken(identity::SignInRequest request) {
    const std::string server = Server(), backend = KnownServers::BackendNameOf(server);
    if (request.secret().empty()) {
        request.set_isguest(HasLinkedAccount(backend));
        request.set_secret(AccountSecret(backend));
    }
    const Task<identity::SignInResponse> call =
        BackendLink::Instance().Call(Calls::Identity::SignIn, request, {}, WhileSignedIn());
    const identity::SignInResponse response = co_await call;
    const bool isLinkedAccountDeleted = request.isguest() && response.userid().empty();
    if (isLinkedAccountDeleted) {
        ForgetLinkedAccounts(request.secret());
        const Task<> nextSignIn = FetchToken({});
        co_return co_await nextSignIn;
    }
    if (response.userid().empty() || response.token().empty())
        throw RpcError(StatusCode::Unauthenticated, "the backend's response has no user id or no token");
    if (request.link() && response.userid() != _user)
        throw RpcError(StatusCode::AlreadyExists, "the external account is linked to another game account");
    StoreSecret(backend, request, response);
    const bool wasSignedIn = IsSignedIn();
    const bool isRenewal = wasSignedIn && request.provider().empty() && server == _server;
    if (isRenewal && response.userid() != _user) {
        Post(OtherAccountEvent{});
        throw RpcError(StatusCode::Unauthenticated, "this device now opens another account");
    }
    SetSession(server, request, response);
    if (wasSignedIn) co_return;
    Analytics::LogEvent("login");
    if (request.provider().empty()) Analytics::LogEvent("ov_auth_anonymous_signin");
    RegisterForPush();
}

void AuthManager::SetSession(const std::string& server, const identity::SignInRequest& request,
    const identity::SignInResponse& response) {
    _server = server;
    _user = response.userid();
    _secret = request.secret();
    _device = DeviceId();
    _linkedEmail = response.linkedemail();
    _headers = {{"token", response.token()}, {"device", _device}};
    _lastTokenRefreshTime = Time().UtcNow();
}

std::string AuthManager::Uid() const {
    return Format("{0}:{1}", _user, _device);
}

Task<CallHeaders> AuthManager::EnsureValidToken() {
    constexpr double refreshInterval = 15 * 60;
    if (!_renewal.Done()) {
        const Task<> renewal = _renewal;
        co_await renewal;
    }
    if (!IsSignedIn()) throw RpcError(StatusCode::Unauthenticated, "User is null");
    const double age = Time().UtcNow().SecondsSince(_lastTokenRefreshTime);
    const bool isFresh = age >= 0 && age < refreshInterval;  // negative if the system clock has been set back
    if (!isFresh || _server != Server()) {
        const Task<> renewal = RenewToken();
        co_await renewal;
    }
    co_return _headers;
}

void AuthManager::SignOut() {
    if (IsSignedIn()) Analytics::LogEvent("ov_auth_signout");
    if (!_pushToken.empty() && _server == Server()) {  // the region may have changed since the sign-in
        Frontend::DeregisterFCMTokenRequest request;
        request.set_fcmtoken(std::exchange(_pushToken, {}));
        BackendLink::Instance().Call(Calls::Session::DeregisterFCMToken, request, _headers, {});
    }
    _user.clear();
    _secret.clear();
    _linkedEmail.clear();
    _headers.clear();
    _session = {};
    Post(SignOutEvent{});
}

void AuthManager::SignOutOfDevice() {
    const std::string backend = KnownServers::BackendNameOf(Server());
    if (!GoogleAccounts->IsAvailable())
        MarkAccountUnlinked(backend, AccountSecret(backend));  // otherwise, the player couldn't open it again
    ForgetLinkedAccounts();
    SignOut();
}

bool AuthManager::StaysOnDevice() const {
    const std::string backend = KnownServers::BackendNameOf(Server());
    return !HasLinkedAccount(backend) || (!GoogleAccounts->IsAvailable() && !HasAccountSecret(backend));
}

// Registers this device for push messages. Sets _pushToken only when the backend has the token, because
// SignOut deregisters it there.
Task<> AuthManager::RegisterForPush() {
    const std::string token = Push->Token();
    if (token.empty()) co_return;
    Frontend::RegisterFCMTokenRequest request;
    request.set_fcmtoken(token);
    const auto call =
        BackendLink::Instance().Call(Calls::Session::RegisterFCMToken, request, _headers, WhileSignedIn());
    co_await call;
    _pushToken = token;
}

}  // namespace Orvanta
