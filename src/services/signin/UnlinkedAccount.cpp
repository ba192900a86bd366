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
// enough, because every player has these. Looks for maps only on this device, because no other device can
// open the account.
static bool IsMissed(const UserData& account) {
    return account.AccountLevel > 1 || account.Ranked ||
           !ListFiles(MapUtils::MapLocalPath(account.UserId)).empty();
}

Task<std::string> UnlinkedAccount() {
    const std::string server =
        KnownServers::AccountAt(OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr);
    if (!HasAccountSecret(server) || HasLinkedAccount(server)) co_return "";
    identity::SignInRequest who;
    who.set_secret(AccountSecret(server));
    const auto signIn = BackendLink::Instance().Ask(Calls::Identity::SignIn, who, {}, {});
    identity::SignInResponse known;
    try {
        known = co_await signIn;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::ResourceExhausted) throw;
        co_return "";  // there is no such account, and the backend creates no more of them today
    }
    if (!known.linkedemail().empty()) co_return "";

    Frontend::SyncRequest all;
    all.mutable_lastupdated();
    const CallHeaders headers{{"token", known.token()}};
    const auto sync = BackendLink::Instance().Ask(Calls::Sync::Sync, all, headers, {});
    const Frontend::SyncResponse answer = co_await sync;
    const UserData account = UserStateExtensions::GetUserData(answer.userstate());
    co_return IsMissed(account) ? account.Nickname : "";
}

}  // namespace Orvanta
