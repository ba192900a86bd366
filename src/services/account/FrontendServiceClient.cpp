#include "account/FrontendServiceClient.h"

#include <google/protobuf/text_format.h>

#include "account/AccountCache.h"
#include "account/UserDataManager.h"
#include "calls/Sync.h"
#include "core/Log.h"
#include "events/EventBus.h"

namespace Orvanta {

namespace {

// Wraps a message for the log. The message is only converted to text if the log needs the text.
struct LazyText {
    const google::protobuf::Message& Message;
    friend std::string ToText(const LazyText& lazy) {
        constexpr int maxLength = 200;  // characters per field; a longer field contains a whole file
        google::protobuf::TextFormat::Printer printer;
        printer.SetSingleLineMode(true);
        printer.SetTruncateStringFieldLongerThan(maxLength);
        std::string text;
        printer.PrintToString(lazy.Message, &text);
        return text;
    }
};

}  // namespace

Task<FrontendServiceClient::ResponsePtr> FrontendServiceClient::CallUntyped(const char* path,
    BackendLink::RequestPtr request, const BackendLink::Message& responsePrototype, CancelToken cancel) {
    AuthManager& auth = AuthManager::Instance();
    const Task<CallHeaders> authentication = auth.EnsureValidToken();
    const CallHeaders headers = co_await authentication;
    DebugPrint::Log("FrontendServiceClient", "{0} in progress: {1}", path, LazyText{*request});
    const Task<ResponsePtr> call = BackendLink::Instance().CallUntyped(
        path, request, responsePrototype, headers, std::move(cancel), auth.CancelledBySignOut());
    try {
        const ResponsePtr response = co_await call;
        DebugPrint::Log("FrontendServiceClient", "{0} succeeded: {1}", path, LazyText{*response});
        co_return response;
    } catch (const RpcError& error) {
        DebugPrint::LogError(
            "FrontendServiceClient", "{0} failed: {1}: {2}", path, LazyText{*request}, error.Detail);
        throw;
    }
}

static UserData ReadAccount(const Commons::UserState& state) {
    try {
        return UserStateExtensions::GetUserData(state);
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Internal, error.what());
    }
}

// Called when a response contains the player's account. Replaces the current account with it, unless the
// current account comes from a call that began later. `previousCallOfAccount` is the value of _callOfAccount
// when this call began.
void FrontendServiceClient::UpdateAccount(
    const Commons::UserState& state, int64_t callNumber, int64_t previousCallOfAccount) {
    UserData account = ReadAccount(state);
    // If another call has replaced the account during this call, the backend may have handled the two calls
    // in either order. So fetch the account again.
    const bool wasReplacedMeanwhile = _callOfAccount != previousCallOfAccount;
    if (wasReplacedMeanwhile) _isMaybeOutdated = true;

    const bool beganLater = callNumber > _callOfAccount;
    if (beganLater) {
        _callOfAccount = callNumber;
        AccountCache::Store(state);
        RefreshUIWithUserData(std::move(account));
    }
    if (_isMaybeOutdated && _accountSync.Done()) _accountSync = SyncWhileOutdated();
}

Task<> FrontendServiceClient::SyncWhileOutdated() {
    while (_isMaybeOutdated) {
        _isMaybeOutdated = false;  // overlapping calls may set it again
        const Task<> sync = TrySync();
        co_await sync;
    }
}

// Replaces the current account, and posts the event on which screens update themselves.
void FrontendServiceClient::RefreshUIWithUserData(UserData account) {
    UserData& current = UserDataManager::Instance().UserData;
    const UserData previous = std::exchange(current, std::move(account));
    Post(UserDataSyncEvent{&previous, &current});
}

Task<> FrontendServiceClient::Sync() {
    Frontend::SyncRequest request;
    request.mutable_lastupdated();  // zero, but present: requests the whole account
    const auto call = Call(Calls::Sync::Sync, request);
    co_await call;
}

Task<> FrontendServiceClient::TrySync() {
    const Task<> sync = Sync();
    try {
        co_await sync;
    } catch (const RpcError&) {
        LogCurrentException("Can't refresh the account");
    }
}

void FrontendServiceClient::SyncOncePerMinute() {
    constexpr double interval = 60;  // seconds
    if (Time().UnscaledNow() < _nextSyncTime) return;
    _nextSyncTime = Time().UnscaledNow() + interval;
    Sync();
}

Task<Frontend::ClaimRewardsResponse> FrontendServiceClient::ClaimRewards(
    const std::vector<std::string>& taskIds) {
    Frontend::ClaimRewardsRequest request;
    request.set_userid(AuthManager::Instance().User());
    request.mutable_taskids()->Assign(taskIds.begin(), taskIds.end());
    return Call(Calls::Reward::ClaimRewards, request);
}

}  // namespace Orvanta
