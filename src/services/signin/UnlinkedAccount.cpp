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

// Returns whether the account has progress that its player would miss. A name and finished lessons aren't
// enough, because every player has these. Looking for the player's maps on this device is enough, because no
// other device can open the account.
static bool HasProgress(const UserData& account) {
    return account.AccountLevel > 1 || account.Ranked ||
           !ListFiles(MapUtils::MapLocalPath(account.UserId)).empty();
}

Task<std::string> UnlinkedAccount() {
    const std::string backend =
        KnownServers::BackendNameOf(OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr);
    if (!HasAccountSecret(backend) || HasLinkedAccount(backend)) co_return "";
    identity::SignInRequest signInRequest;
    signInRequest.set_secret(AccountSecret(backend));
    const auto signIn = BackendLink::Instance().Call(Calls::Identity::SignIn, signInRequest, {}, {});
    identity::SignInResponse session;
    try {
        session = co_await signIn;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::ResourceExhausted) throw;
        co_return "";  // there is no such account, and the backend creates no more of them today
    }
    if (!session.linkedemail().empty()) co_return "";

    Frontend::SyncRequest syncRequest;
    syncRequest.mutable_lastupdated();  // zero, but present: requests the whole account
    const CallHeaders headers{{"token", session.token()}};
    const auto sync = BackendLink::Instance().Call(Calls::Sync::Sync, syncRequest, headers, {});
    const Frontend::SyncResponse response = co_await sync;
    const UserData account = UserStateExtensions::GetUserData(response.userstate());
    co_return HasProgress(account) ? account.Nickname : "";
}

}  // namespace Orvanta
