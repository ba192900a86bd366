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
    return IsSignedIn() ? Task<>() : Renew();
}

// Joins a renewal that is already in progress.
Task<> AuthManager::Renew() {
    if (_renewal.Done()) _renewal = FetchToken({});
    return _renewal;
}

Task<> AuthManager::ShowAccountOf(const Pluggable<AccountProvider>& provider, bool isLink) {
    const std::string backend = KnownServers::AccountAt(Server());
    identity::SignInRequest request;
    request.set_secret(isLink ? _secret : DrawSecret());  // a new secret leaves the device account as it is
    const Task<std::string> asked = provider->SignIn(SignInNonce(request.secret(), backend));
    request.set_idtoken(co_await asked);
    request.set_provider(provider->Name());
    request.set_link(isLink);
    const Task<> answer = FetchToken(request);
    co_await answer;
    Analytics::LogEvent(Format(isLink ? "ov_auth_{0}_link" : "ov_auth_{0}_signin", request.provider()));
}

// Stores the secret of the opened account: as that of a linked account if an external account opens it too,
// and otherwise as that of the device account.
static void KeepSecret(const std::string& backend, const identity::SignInRequest& request,
    const identity::SignInResponse& answer) {
    const bool isNew = !request.provider().empty() && !request.link();
    if (isNew) return StoreLinkedAccount(backend, request.secret());
    if (answer.linkedemail().empty()) return MarkAccountUnlinked(backend, request.secret());
    MarkAccountLinked(backend, request.secret());
}

Task<> AuthManager::FetchToken(identity::SignInRequest request) {
    const std::string server = Server(), backend = KnownServers::AccountAt(server);
    if (request.secret().empty()) {
        request.set_isguest(HasLinkedAccount(backend));
        request.set_secret(AccountSecret(backend));
    }
    const Task<identity::SignInResponse> asked =
        BackendLink::Instance().Ask(Calls::Identity::SignIn, request, {}, WhileSignedIn());
    const identity::SignInResponse answer = co_await asked;
    if (request.isguest() && answer.userid().empty()) {  // the linked account has been deleted
        ForgetLinkedAccounts(request.secret());
        const Task<> own = FetchToken({});
        co_return co_await own;
    }
    if (answer.userid().empty() || answer.token().empty())
        throw RpcError(StatusCode::Unauthenticated, "the backend doesn't say who signed in");
    if (request.link() && answer.userid() != _user)
        throw RpcError(StatusCode::AlreadyExists, "the account elsewhere opens another player's");
    KeepSecret(backend, request, answer);
    const bool hasArrived = !IsSignedIn();
    const bool isRenewed = !hasArrived && request.provider().empty() && server == _server;
    if (isRenewed && answer.userid() != _user) {
        Post(OtherAccountEvent{});
        throw RpcError(StatusCode::Unauthenticated, "this machine opens another account by now");
    }
    _server = server;
    _user = answer.userid();
    _secret = request.secret();
    _device = DeviceId();
    _linkedEmail = answer.linkedemail();
    _headers = {{"token", answer.token()}, {"device", _device}};
    _lastTokenRefreshTime = Time().UtcNow();
    if (!hasArrived) co_return;
    Analytics::LogEvent("login");
    if (request.provider().empty()) Analytics::LogEvent("ov_auth_anonymous_signin");
    RegisterForPush();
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
        const Task<> renewal = Renew();
        co_await renewal;
    }
    co_return _headers;
}

void AuthManager::SignOut() {
    if (IsSignedIn()) Analytics::LogEvent("ov_auth_signout");
    if (!_pushToken.empty() && _server == Server()) {  // the region may have changed since the sign-in
        Frontend::DeregisterFCMTokenRequest request;
        request.set_fcmtoken(std::exchange(_pushToken, {}));
        BackendLink::Instance().Ask(Calls::Session::DeregisterFCMToken, request, _headers, {});
    }
    _user.clear();
    _secret.clear();
    _linkedEmail.clear();
    _headers.clear();
    _session = {};
    Post(SignOutEvent{});
}

void AuthManager::LeaveMachine() {
    const std::string backend = KnownServers::AccountAt(Server());
    if (!GoogleAccounts->IsAvailable())
        MarkAccountUnlinked(backend, AccountSecret(backend));  // otherwise, the player couldn't open it again
    ForgetLinkedAccounts();
    SignOut();
}

bool AuthManager::StaysOnMachine() const {
    const std::string backend = KnownServers::AccountAt(Server());
    return !HasLinkedAccount(backend) || (!GoogleAccounts->IsAvailable() && !HasAccountSecret(backend));
}

// Remembers the push token only when the backend has it, because SignOut deregisters the remembered one.
Task<> AuthManager::RegisterForPush() {
    const std::string token = Push->Token();
    if (token.empty()) co_return;
    Frontend::RegisterFCMTokenRequest request;
    request.set_fcmtoken(token);
    const auto asked =
        BackendLink::Instance().Ask(Calls::Session::RegisterFCMToken, request, _headers, WhileSignedIn());
    co_await asked;
    _pushToken = token;
}

}  // namespace Orvanta
