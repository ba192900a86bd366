#include "account/FrontendServiceClient.h"

#include <google/protobuf/text_format.h>

#include "account/AccountCache.h"
#include "account/UserDataManager.h"
#include "calls/Sync.h"
#include "core/Log.h"
#include "events/EventBus.h"

namespace Orvanta {

namespace {

struct Printed {  // converted to text only if it is logged
    const google::protobuf::Message& Message;
    friend std::string ToText(const Printed& printed) {
        constexpr int longest = 200;  // characters of a field; longer ones are the contents of files
        google::protobuf::TextFormat::Printer printer;
        printer.SetSingleLineMode(true);
        printer.SetTruncateStringFieldLongerThan(longest);
        std::string text;
        printer.PrintToString(printed.Message, &text);
        return text;
    }
};

}  // namespace

Task<FrontendServiceClient::Answer> FrontendServiceClient::Ask(const char* path,
    BackendLink::Question question, const BackendLink::Message& kindOfAnswer, CancelToken cancel) {
    AuthManager& player = AuthManager::Instance();
    const Task<CallHeaders> token = player.EnsureValidToken();
    const CallHeaders headers = co_await token;
    DebugPrint::Log("FrontendServiceClient", "{0} in progress: {1}", path, Printed{*question});
    const Task<Answer> asked = BackendLink::Instance().Ask(
        path, question, kindOfAnswer, headers, std::move(cancel), player.WhileSignedIn());
    try {
        const Answer answer = co_await asked;
        DebugPrint::Log("FrontendServiceClient", "{0} succeeded: {1}", path, Printed{*answer});
        co_return answer;
    } catch (const RpcError& error) {
        DebugPrint::LogError(
            "FrontendServiceClient", "{0} failed: {1}: {2}", path, Printed{*question}, error.Detail);
        throw;
    }
}

static UserData Read(const Commons::UserState& state) {
    try {
        return UserStateExtensions::GetUserData(state);
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Internal, error.what());
    }
}

// Responses can arrive in another order than the backend has handled their calls. If two calls overlapped,
// it's unknown which of their accounts is newer, so the account is fetched again.
void FrontendServiceClient::Keep(const Commons::UserState& state, int64_t number) {
    UserData account = Read(state);
    _isUnsure |= number <= _askedBefore;
    if (number > _lastKept) {
        _lastKept = number;
        _askedBefore = _lastCall;
        AccountCache::Store(state);
        RefreshUIWithUserData(std::move(account));
    }
    if (_isUnsure && _newest.Done()) _newest = GetNewest();
}

Task<> FrontendServiceClient::GetNewest() {
    while (std::exchange(_isUnsure, false)) {
        const Task<> asked = TrySync();
        co_await asked;
    }
}

void FrontendServiceClient::RefreshUIWithUserData(UserData account) {
    UserData& current = UserDataManager::Instance().UserData;
    const UserData previous = std::exchange(current, std::move(account));
    Post(UserDataSyncEvent{&previous, &current});
}

Task<> FrontendServiceClient::Sync() {
    Frontend::SyncRequest request;
    request.mutable_lastupdated();  // zero, but present: requests the whole account
    const auto answer = Call(Calls::Sync::Sync, request);
    co_await answer;
}

Task<> FrontendServiceClient::TrySync() {
    const Task<> asked = Sync();
    try {
        co_await asked;
    } catch (const RpcError&) {
        LogCurrentException("The account may have changed");
    }
}

void FrontendServiceClient::SyncNowAndThen() {
    constexpr double minute = 60;
    if (Time().UnscaledNow() < _nextSync) return;
    _nextSync = Time().UnscaledNow() + minute;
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
