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
// Every player has a nickname and finished lessons, so these don't count. The player's maps are on this
// device, because no other device can open the account.
static bool HasProgress(const UserData& account) {
    return account.AccountLevel > 1 || account.Ranked ||
           !ListFiles(MapUtils::MapLocalPath(account.UserId)).empty();
}

// Signs in at the backend without the AuthManager, so that the game doesn't change to this account. If no
// account belongs to the secret, the backend creates one, or this function returns nothing.
static Task<std::optional<identity::SignInResponse>> SignInWith(std::string secret) {
    identity::SignInRequest request;
    request.set_secret(std::move(secret));
    const auto signIn = BackendLink::Instance().Call(Calls::Identity::SignIn, request, {}, {});
    try {
        co_return co_await signIn;
    } catch (const RpcError& error) {
        // The backend creates no more accounts today. That only matters to it if the secret is unknown.
        const bool isUnknownSecret = error.Code == StatusCode::ResourceExhausted;
        if (!isUnknownSecret) throw;
    }
    co_return std::nullopt;
}

static Task<UserData> FetchAccount(std::string token) {
    Frontend::SyncRequest request;
    request.mutable_lastupdated();  // zero, but present: requests the whole account
    const CallHeaders headers{{"token", token}};
    const auto sync = BackendLink::Instance().Call(Calls::Sync::Sync, request, headers, {});
    const Frontend::SyncResponse response = co_await sync;
    co_return UserStateExtensions::GetUserData(response.userstate());
}

Task<std::string> FindNicknameOfUnlinkedAccount() {
    const std::string backendName =
        KnownServers::BackendNameOf(OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr);
    // In these cases, AccountSecret would create a secret or return that of the linked account.
    if (!HasAccountSecret(backendName) || HasLinkedAccount(backendName)) co_return "";
    const auto signIn = SignInWith(AccountSecret(backendName));
    const std::optional<identity::SignInResponse> session = co_await signIn;
    const bool canOnlyOpenHere = session && session->linkedemail().empty();
    if (!canOnlyOpenHere) co_return "";
    const Task<UserData> fetch = FetchAccount(session->token());
    const UserData account = co_await fetch;
    co_return HasProgress(account) ? account.Nickname : "";
}

}  // namespace Orvanta
