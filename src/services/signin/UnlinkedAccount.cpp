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

// Returns whether the account has progress that its player would miss. A nickname and finished lessons aren't
// enough, because every player has these. It is enough to look for the player's maps on this device, because
// no other device can open the account.
static bool HasProgress(const UserData& account) {
    return account.AccountLevel > 1 || account.Ranked ||
           !ListFiles(MapUtils::MapLocalPath(account.UserId)).empty();
}

// Signs in at the backend without the AuthManager, so that the game doesn't change to this account. Returns
// nothing if the account doesn't exist.
static Task<std::optional<identity::SignInResponse>> SignInWith(std::string secret) {
    identity::SignInRequest request;
    request.set_secret(std::move(secret));
    const auto signIn = BackendLink::Instance().Call(Calls::Identity::SignIn, request, {}, {});
    try {
        co_return co_await signIn;
    } catch (const RpcError& error) {
        // An unknown secret creates a new account. With this error, the backend says that it creates no more
        // accounts today, so the secret is unknown.
        const bool isUnknown = error.Code == StatusCode::ResourceExhausted;
        if (!isUnknown) throw;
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
    if (!HasAccountSecret(backendName) || HasLinkedAccount(backendName)) co_return "";
    const auto signIn = SignInWith(AccountSecret(backendName));
    const std::optional<identity::SignInResponse> session = co_await signIn;
    if (!session || !session->linkedemail().empty()) co_return "";
    const Task<UserData> fetch = FetchAccount(session->token());
    const UserData account = co_await fetch;
    co_return HasProgress(account) ? account.Nickname : "";
}

}  // namespace Orvanta
