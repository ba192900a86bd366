#include "signin/UnlinkedAccount.h"

#include <optional>

#include "account/BackendLink.h"
#include "account/OVServiceEndpointFactory.h"
#include "account/UserState.h"
#include "calls/Identity.h"
#include "calls/Sync.h"
#include "connection/AccountSecret.h"
#include "connection/KnownServers.h"
#include "core/Files.h"
#include "level/storage/MapUtils.h"

namespace Orvanta {

// Returns whether the account has progress that its player would miss: a higher level, a rating or maps.
// Every player has a nickname and finished lessons, so these don't count. No other device can open an
// unlinked account, so all maps of its player are on this device.
static bool HasProgress(const UserData& account) {
    return account.AccountLevel > 1 || account.Ranked ||
           !ListFiles(MapUtils::MapLocalPath(account.UserId)).empty();
}

// Signs in at the backend without the AuthManager, so that the game doesn't change to this account. If no
// account belongs to the secret, the backend creates one. Returns nothing if the backend creates no more
// accounts today.
static Task<std::optional<identity::SignInResponse>> SignInWith(std::string secret) {
    identity::SignInRequest request;
    request.set_secret(std::move(secret));
    const CallHeaders noHeaders;
    const CancelToken neverCancelled;
    const auto signIn =
        BackendLink::Instance().Call(Calls::Identity::SignIn, request, noHeaders, neverCancelled);
    try {
        co_return co_await signIn;
    } catch (const RpcError& error) {
        const bool isLimitOfNewAccountsReached = error.Code == StatusCode::ResourceExhausted;
        if (!isLimitOfNewAccountsReached) throw;
    }
    co_return std::nullopt;
}

static Task<UserData> FetchAccount(std::string token) {
    Frontend::SyncRequest request;
    request.mutable_lastupdated();  // zero, but present: requests the whole account
    const CallHeaders headers{{"token", token}};
    const CancelToken neverCancelled;
    const auto sync = BackendLink::Instance().Call(Calls::Sync::Sync, request, headers, neverCancelled);
    const Frontend::SyncResponse response = co_await sync;
    co_return UserStateExtensions::GetUserData(response.userstate());
}

// Called before the player signs in with an external account. The title then asks whether to link the account
// with this nickname.
Task<std::string> FindNicknameOfUnlinkedAccount() {
    const std::string noAccount;
    const std::string backendName =
        KnownServers::BackendNameOf(OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr);
    // Without this condition, AccountSecret would return a new secret, or that of a linked account.
    const bool usesDeviceAccount = HasAccountSecret(backendName) && !HasLinkedAccount(backendName);
    if (!usesDeviceAccount) co_return noAccount;
    const auto signIn = SignInWith(AccountSecret(backendName));
    const std::optional<identity::SignInResponse> session = co_await signIn;
    // The account may have been linked without this device noticing.
    const bool isUnlinked = session && session->linkedemail().empty();
    if (!isUnlinked) co_return noAccount;
    const Task<UserData> fetch = FetchAccount(session->token());
    const UserData account = co_await fetch;
    co_return HasProgress(account) ? account.Nickname : noAccount;
}

}  // namespace Orvanta
