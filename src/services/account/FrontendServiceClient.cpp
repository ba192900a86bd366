#include "account/FrontendServiceClient.h"

#include "account/AccountCache.h"
#include "account/UserDataManager.h"
#include "calls/Sync.h"
#include "core/Log.h"
#include "events/EventBus.h"

namespace Orvanta {

namespace {

struct Printed {  // only made when somebody reads the log
    const google::protobuf::Message& Answer;
    friend std::string ToText(const Printed& printed) { return printed.Answer.ShortDebugString(); }
};

}  // namespace

Task<FrontendServiceClient::Answer> FrontendServiceClient::Ask(const char* path,
    BackendLink::Question question, const BackendLink::Message& kindOfAnswer, CancelToken cancel) {
    AuthManager& player = AuthManager::Instance();
    const Task<CallHeaders> token = player.EnsureValidToken();
    const CallHeaders headers = co_await token;
    DebugPrint::Log("FrontendServiceClient", "{0} in progress", path);
    const Task<Answer> asked = BackendLink::Instance().Ask(
        path, std::move(question), kindOfAnswer, headers, std::move(cancel), player.WhileSignedIn());
    const Answer answer = co_await asked;
    DebugPrint::Log("FrontendServiceClient", "{0} succeeded: {1}", path, Printed{*answer});
    co_return answer;
}

static UserData Read(const Commons::UserState& state) {
    try {
        return UserStateExtensions::GetUserData(state);
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Internal, error.what());
    }
}

// Calls can overtake each other, and so can their answers. Which of two is the newer account only the backend can tell.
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
    request.mutable_lastupdated();  // the start of all time, so the whole account comes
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
