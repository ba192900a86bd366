#include "signin/UnlinkedAccount.h"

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

// Signs in at the backend without the AuthManager, because the AuthManager would make this account the
// current one. The response is empty if no account belongs to the secret.
static Task<identity::SignInResponse> SignInWith(std::string secret) {
    identity::SignInRequest request;
    request.set_secret(std::move(secret));
    request.set_isguest(true);  // otherwise, the backend would create an account for an unknown secret
    const CallHeaders noHeaders;
    const CancelToken neverCancelled;
    const auto signIn =
        BackendLink::Instance().Call(Calls::Identity::SignIn, request, noHeaders, neverCancelled);
    co_return co_await signIn;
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

// Returns whether the player uses a device account, which is an account that only this device can open.
static bool UsesDeviceAccount(const std::string& backendName) {
    return HasAccountSecret(backendName) && !HasLinkedAccount(backendName);
}

// Called before the player signs in with an external account. If this function returns a nickname, the title
// screen asks whether to link the device account to the external account. If the device account has no
// progress, this question isn't needed.
Task<std::string> FindNicknameOfUnlinkedAccount() {
    const std::string noNickname;
    const std::string backendName =
        KnownServers::BackendNameOf(OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr);
    if (!UsesDeviceAccount(backendName)) co_return noNickname;
    const std::string secretOfDeviceAccount = AccountSecret(backendName);
    const auto signIn = SignInWith(secretOfDeviceAccount);
    const identity::SignInResponse session = co_await signIn;
    const bool hasAccount = !session.userid().empty();
    // The account may be linked although this device has stored it as the device account, for example if the
    // response to the request that linked it was lost.
    const bool isUnlinked = hasAccount && session.linkedemail().empty();
    if (!isUnlinked) co_return noNickname;
    const Task<UserData> fetch = FetchAccount(session.token());
    const UserData account = co_await fetch;
    co_return HasProgress(account) ? account.Nickname : noNickname;
}

}  // namespace Orvanta
