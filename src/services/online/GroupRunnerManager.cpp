#include "online/GroupRunnerManager.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Group.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

const PermanentListener<SignOutEvent> forgetFriends(
    [](const SignOutEvent&) { GroupRunnerManager::Instance().Clear(); });

bool Contains(const GroupRunnerManager::Runners& runners, const std::string& tag) {
    return std::ranges::count(runners, tag, &GroupRunnerData::RunnerTag) > 0;
}

// Sorts the friends in this order:
// 1. friends who are online, and in neither a race nor a party
// 2. members of the player's party; if the player is in no party, friends who are in no party either
// 3. all others
void SortByPresence(GroupRunnerManager::Runners& friends) {
    const auto priority = [](const GroupRunnerData& runner) {
        const bool isFree = runner.RunnerStatus == Frontend::PING_ONLINE;
        const bool isInSameParty = runner.RunnerRoom == CurrentUser().CurrentGroupId;
        return std::pair(isFree, isInSameParty);
    };
    std::ranges::stable_sort(friends, std::greater(), priority);
}

// Returns these friends with their current statuses. Friends for whom the backend sends no status stay
// offline.
Task<GroupRunnerManager::Runners> FetchStatuses(GroupRunnerManager::Runners friends) {
    if (friends.empty()) co_return friends;
    Frontend::ListOnlineStatusesRequest request;
    for (const GroupRunnerData& runner : friends) request.add_runnertags(runner.RunnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::ListOnlineStatuses, request);
    const Frontend::ListOnlineStatusesResponse response = co_await call;
    // The response has the statuses in the order of the request.
    const size_t statusCount = std::min(friends.size(), size_t(response.statuses_size()));
    for (size_t i = 0; i < statusCount; ++i) {
        friends[i].RunnerStatus = response.statuses(int(i)).status();
        friends[i].RunnerRoom = response.statuses(int(i)).roomid();
    }
    co_return friends;
}

void PostFriendsChanged() {
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});
}

// The backend doesn't send the status of players who have sent an invitation or a friend request. So the game
// shows them as online.
constexpr auto AssumedStatus = Frontend::PING_ONLINE;

}  // namespace

void GroupRunnerManager::Clear() {
    _groupRunners.clear();
    _groupInvites.clear();
    _groupRequests.clear();
    _requestedTags.clear();
    _nextInviteTimes.clear();
}

int GroupRunnerManager::GetRunnerOnlineCount() const {
    return int(std::ranges::count_if(_groupRunners,
        [](const GroupRunnerData& runner) { return runner.RunnerStatus != Frontend::PING_OFFLINE; }));
}

GroupRunnerData GroupRunnerManager::Find(const std::string& runnerTag) const {
    const auto runner = std::ranges::find(_groupRunners, runnerTag, &GroupRunnerData::RunnerTag);
    const bool isFriend = runner != _groupRunners.end();
    return isFriend ? *runner : GroupRunnerData{.RunnerTag = runnerTag};
}

// ---------------------------------------------------------------------------------------------- the lists

Task<> GroupRunnerManager::AsyncAllData() {
    const Task<> friends = AsyncRunnerData();
    const Task<> invites = AsyncInvitesData(/*toastTrigger=*/false);
    const Task<> requests = AsyncRequestsData(/*toastTrigger=*/false);
    co_await All(friends, invites, requests);
}

Task<> GroupRunnerManager::AsyncRunnerData() {
    _isAccountOutdated = true;
    return AsyncStatuses();
}

// Fetches the friends' statuses. If a fetch is already in progress, one more follows it, however often this
// function is called meanwhile.
Task<> GroupRunnerManager::AsyncStatuses() {
    _isOutdated = true;
    if (_refresh.Done()) _refresh = RefreshWhileOutdated();
    return _refresh;
}

Task<> GroupRunnerManager::RefreshWhileOutdated() {
    while (_isOutdated) {
        _isOutdated = false;  // AsyncStatuses may set it again during the refresh
        const Task<> refresh = FetchFriends();
        co_await refresh;
    }
}

// Fetches the account, which contains the tags of the friends.
Task<> GroupRunnerManager::FetchAccount() {
    _isAccountOutdated = false;  // if AsyncRunnerData is called during the sync, it sets this to true again
    const Task<> sync = FrontendServiceClient::Instance().Sync();
    try {
        co_await sync;
    } catch (const RpcError&) {
        _isAccountOutdated = true;  // the next refresh tries again
        throw;
    }
}

Task<> GroupRunnerManager::FetchFriends() {
    if (_isAccountOutdated) {
        const Task<> account = FetchAccount();
        co_await account;
    }
    Runners friends;
    constexpr bool isFriend = true;
    for (const std::string& tag : CurrentUser().FriendRunnerTags)
        if (!Contains(friends, tag)) friends.push_back({.RunnerTag = tag, .RunnerEnable = isFriend});
    const Task<Runners> statuses = FetchStatuses(std::move(friends));
    friends = co_await statuses;
    SortByPresence(friends);
    // Forgets the friend requests to players who are friends now. If the player removes such a friend later,
    // a new request is possible.
    for (const GroupRunnerData& runner : friends) _requestedTags.erase(runner.RunnerTag);
    _groupRunners = std::move(friends);
    PostFriendsChanged();
}

static GroupRunnerData InviteOf(const Commons::GroupInvite& entry) {
    return {.RunnerType = GroupRunnerType::Invite,
        .RunnerTag = entry.fromrunnertag(),
        .RunnerStatus = AssumedStatus,
        .RunnerRoom = entry.roomid(),
        .RunnerTimeStamp = DateTime::FromUnixSeconds(entry.expiration().seconds())};
}

// Adds the invitation to the list, which only contains the latest invitation of each player.
static void AddOrReplaceOlder(GroupRunnerManager::Runners& invites, const GroupRunnerData& invite) {
    const auto sameSender = std::ranges::find(invites, invite.RunnerTag, &GroupRunnerData::RunnerTag);
    if (sameSender == invites.end())
        invites.push_back(invite);
    else if (sameSender->RunnerTimeStamp < invite.RunnerTimeStamp)
        *sameSender = invite;
}

// Fetches the invitations into other players' parties. If `toastTrigger` is true, also announces the first
// new one.
Task<> GroupRunnerManager::AsyncInvitesData(bool toastTrigger) {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::ListInvites);
    const Frontend::ListInvitesResponse response = co_await call;
    Runners invites;
    // `newinvites` has the invitations that the backend hasn't sent before, `invites` has the others. If a
    // player has sent several invitations, into different parties, only the latest is kept.
    for (const Commons::GroupInvite& entry : response.invites()) AddOrReplaceOlder(invites, InviteOf(entry));
    for (const Commons::GroupInvite& entry : response.newinvites())
        AddOrReplaceOlder(invites, InviteOf(entry));
    _groupInvites = std::move(invites);
    const bool announcesNewInvite = toastTrigger && response.newinvites_size() > 0;
    if (announcesNewInvite)
        Post(InviteOrRequestEvent{{.RunnerType = GroupRunnerType::Invite,
            .RunnerTag = response.newinvites(0).fromrunnertag(),
            .RunnerRoom = response.newinvites(0).roomid()}});
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncInvite});
}

static void AddUnlessListed(GroupRunnerManager::Runners& requests, const Commons::FriendInvite& entry) {
    if (Contains(requests, entry.fromrunnertag())) return;
    requests.push_back({.RunnerType = GroupRunnerType::Request,
        .RunnerTag = entry.fromrunnertag(),
        .RunnerStatus = AssumedStatus});
}

// Fetches the friend requests that the player has received. The protocol calls them friend invites. If
// `toastTrigger` is true, also announces the first new one.
Task<> GroupRunnerManager::AsyncRequestsData(bool toastTrigger) {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::ListFriendInvites);
    const Frontend::ListFriendInvitesResponse response = co_await call;
    Runners requests;
    for (const Commons::FriendInvite& entry : response.invites()) AddUnlessListed(requests, entry);
    for (const Commons::FriendInvite& entry : response.newinvites()) AddUnlessListed(requests, entry);
    _groupRequests = std::move(requests);
    const bool announcesNewRequest = toastTrigger && response.newinvites_size() > 0;
    if (announcesNewRequest)
        Post(InviteOrRequestEvent{
            {.RunnerType = GroupRunnerType::Request, .RunnerTag = response.newinvites(0).fromrunnertag()}});
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncRequest});
}

Task<std::vector<std::string>> GroupRunnerManager::SearchRunnerData(std::string runnerName) {
    Frontend::SearchRunnerRequest request;
    request.set_query(Trim(runnerName));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::SearchRunner, request);
    const Frontend::SearchRunnerResponse response = co_await call;
    std::vector<std::string> tags;
    for (const std::string& tag : response.runnertags()) {
        const bool isSelf = Trim(tag) == Trim(CurrentUser().RunnerTag);
        const bool isRepeated = std::ranges::count(tags, tag) > 0;
        if (!isSelf && !isRepeated) tags.push_back(tag);
    }
    co_return tags;
}

// -------------------------------------------------------------------------------- what the player does

Task<> GroupRunnerManager::RequestRunner(std::string runnerTag) {
    Frontend::FriendInviteRequest request;
    request.set_runnertag(runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::FriendInvite, request);
    co_await call;
    _requestedTags.insert(runnerTag);
    PostFriendsChanged();
}

Task<> GroupRunnerManager::RespondRequestRunner(std::string runnerTag, bool runnerAccept) {
    Frontend::RespondFriendInviteRequest request;
    request.set_runnertag(runnerTag);
    request.set_accept(runnerAccept);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::RespondFriendInvite, request);
    co_await call;
    AsyncRequestsData(/*toastTrigger=*/false);
    if (runnerAccept) AsyncRunnerData();
}

Task<> GroupRunnerManager::RemoveRunner(std::string runnerTag) {
    Frontend::RemoveFriendRequest request;
    request.set_runnertag(runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::RemoveFriend, request);
    co_await call;
    AsyncRunnerData();
}

static Task<> PostFriendsChangedAfter(double seconds) {
    const Task<> wait = UnscaledDelay(seconds);
    co_await wait;
    PostFriendsChanged();
}

void GroupRunnerManager::SetInvited(const std::string& runnerTag) {
    constexpr double interval = 10;  // seconds
    _nextInviteTimes[runnerTag] = Time().UnscaledNow() + interval;
    PostFriendsChanged();
    PostFriendsChangedAfter(interval);  // the player can be invited again then
}

double GroupRunnerManager::SecondsToNextInvite(const std::string& runnerTag) const {
    const auto nextInviteTime = _nextInviteTimes.find(runnerTag);
    if (nextInviteTime == _nextInviteTimes.end()) return 0;
    return std::max(0., nextInviteTime->second - Time().UnscaledNow());
}

}  // namespace Orvanta
