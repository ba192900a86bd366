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

const StandingListener<SignOutEvent> forgetFriends(
    [](const SignOutEvent&) { GroupRunnerManager::Instance().Clear(); });

const UserData& Self() {
    return UserDataManager::Instance().UserData;
}

bool Holds(const GroupRunnerManager::Runners& runners, const std::string& tag) {
    return std::ranges::count(runners, tag, &GroupRunnerData::RunnerTag) > 0;
}

// Puts friends who are free to play first, then those in the player's party (or, like the player, in none).
void SortByPresence(GroupRunnerManager::Runners& friends) {
    std::ranges::stable_sort(friends, std::greater(), [](const GroupRunnerData& runner) {
        return std::pair(
            runner.RunnerStatus == Frontend::PING_ONLINE, runner.RunnerRoom == Self().CurrentGroupId);
    });
}

}  // namespace

void GroupRunnerManager::Clear() {
    _groupRunners.clear();
    _groupInvites.clear();
    _groupRequests.clear();
    _requested.clear();
    _nextInvites.clear();
}

int GroupRunnerManager::GetRunnerOnlineCount() const {
    return int(std::ranges::count_if(_groupRunners,
        [](const GroupRunnerData& runner) { return runner.RunnerStatus != Frontend::PING_OFFLINE; }));
}

GroupRunnerData GroupRunnerManager::Find(const std::string& runnerTag) const {
    const auto known = std::ranges::find(_groupRunners, runnerTag, &GroupRunnerData::RunnerTag);
    return known == _groupRunners.end() ? GroupRunnerData{.RunnerTag = runnerTag} : *known;
}

// ---------------------------------------------------------------------------------------------- the lists

Task<> GroupRunnerManager::AsyncAllData() {
    const Task<> friends = AsyncRunnerData(), invites = AsyncInvitesData(false),
                 requests = AsyncRequestsData(false);
    co_await All(friends, invites, requests);
}

Task<> GroupRunnerManager::AsyncRunnerData() {
    _isAccountOutdated = true;
    return AsyncPresence();
}

// Starts to refresh the friends' statuses. If a refresh is already in progress, only one more follows it,
// however often this is called.
Task<> GroupRunnerManager::AsyncPresence() {
    _isOutdated = true;
    if (_refresh.Done()) _refresh = KeepFriendsUpToDate();
    return _refresh;
}

Task<> GroupRunnerManager::KeepFriendsUpToDate() {
    while (std::exchange(_isOutdated, false)) {
        const Task<> fetched = FetchFriends();
        co_await fetched;
    }
}

Task<> GroupRunnerManager::FetchFriends() {
    if (std::exchange(_isAccountOutdated, false)) {
        const Task<> account = FrontendServiceClient::Instance().Sync();
        co_await account;
    }
    Runners friends;
    for (const std::string& tag : Self().FriendRunnerTags)
        if (!Holds(friends, tag)) friends.push_back({.RunnerTag = tag, .RunnerEnable = true});
    if (!friends.empty()) {
        Frontend::ListOnlineStatusesRequest request;
        for (const GroupRunnerData& each : friends) request.add_runnertags(each.RunnerTag);
        const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::ListOnlineStatuses, request);
        const Frontend::ListOnlineStatusesResponse response = co_await call;
        const size_t known = std::min(friends.size(), size_t(response.statuses_size()));
        for (size_t i = 0; i < known; ++i) {  // friends without a status stay offline
            friends[i].RunnerStatus = response.statuses(int(i)).status();
            friends[i].RunnerRoom = response.statuses(int(i)).roomid();
        }
    }
    SortByPresence(friends);
    for (const GroupRunnerData& each : friends)
        _requested.erase(each.RunnerTag);  // accepted; a new request is possible after a removal
    _groupRunners = std::move(friends);
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});
}

Task<> GroupRunnerManager::AsyncInvitesData(bool toastTrigger) {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::ListInvites);
    const Frontend::ListInvitesResponse response = co_await call;
    Runners invites;
    for (const auto* list : {&response.invites(), &response.newinvites()})
        for (const Commons::GroupInvite& each : *list) {
            const GroupRunnerData invite{.RunnerType = GroupRunnerType::Invite,
                .RunnerTag = each.fromrunnertag(),
                .RunnerStatus = Frontend::PING_ONLINE,
                .RunnerRoom = each.roomid(),
                .RunnerTimeStamp = DateTime::FromUnixSeconds(each.expiration().seconds())};
            const auto known = std::ranges::find(invites, invite.RunnerTag, &GroupRunnerData::RunnerTag);
            if (known == invites.end())
                invites.push_back(invite);
            else if (known->RunnerTimeStamp < invite.RunnerTimeStamp)
                *known = invite;  // the same friend has invited again
        }
    _groupInvites = std::move(invites);
    if (toastTrigger && response.newinvites_size() > 0)
        Post(GroupRunnerNewsEvent{{.RunnerType = GroupRunnerType::Invite,
            .RunnerTag = response.newinvites(0).fromrunnertag(),
            .RunnerRoom = response.newinvites(0).roomid()}});
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncInvite});
}

Task<> GroupRunnerManager::AsyncRequestsData(bool toastTrigger) {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::ListFriendInvites);
    const Frontend::ListFriendInvitesResponse response = co_await call;
    Runners requests;
    for (const auto* list : {&response.invites(), &response.newinvites()})
        for (const Commons::FriendInvite& each : *list)
            if (!Holds(requests, each.fromrunnertag()))
                requests.push_back({.RunnerType = GroupRunnerType::Request,
                    .RunnerTag = each.fromrunnertag(),
                    .RunnerStatus = Frontend::PING_ONLINE});
    _groupRequests = std::move(requests);
    if (toastTrigger && response.newinvites_size() > 0)
        Post(GroupRunnerNewsEvent{
            {.RunnerType = GroupRunnerType::Request, .RunnerTag = response.newinvites(0).fromrunnertag()}});
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncRequest});
}

Task<std::vector<std::string>> GroupRunnerManager::SearchRunnerData(std::string runnerName) {
    Frontend::SearchRunnerRequest request;
    request.set_query(Trim(runnerName));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::SearchRunner, request);
    const Frontend::SearchRunnerResponse response = co_await call;
    std::vector<std::string> tags;
    for (const std::string& tag : response.runnertags())
        if (Trim(tag) != Trim(Self().RunnerTag) && !std::ranges::count(tags, tag)) tags.push_back(tag);
    co_return tags;
}

// -------------------------------------------------------------------------------- what the player does

Task<> GroupRunnerManager::RequestRunner(std::string runnerTag) {
    Frontend::FriendInviteRequest request;
    request.set_runnertag(runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::FriendInvite, request);
    co_await call;
    _requested.insert(runnerTag);
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});
}

Task<> GroupRunnerManager::RespondRequestRunner(std::string runnerTag, bool runnerAccept) {
    Frontend::RespondFriendInviteRequest request;
    request.set_runnertag(runnerTag);
    request.set_accept(runnerAccept);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::RespondFriendInvite, request);
    co_await call;
    AsyncRequestsData(false);
    if (runnerAccept) AsyncRunnerData();
}

Task<> GroupRunnerManager::RemoveRunner(std::string runnerTag) {
    Frontend::RemoveFriendRequest request;
    request.set_runnertag(runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Friend::RemoveFriend, request);
    co_await call;
    AsyncRunnerData();
}

static Task<> PostAfter(double seconds) {
    const Task<> wait = UnscaledDelay(seconds);
    co_await wait;
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});
}

void GroupRunnerManager::SetInvited(const std::string& runnerTag) {
    constexpr double interval = 10;  // seconds
    _nextInvites[runnerTag] = Time().UnscaledNow() + interval;
    Post(GroupRunnerEvent{GroupRunnerEvent::E::AsyncNormal});
    PostAfter(interval);
}

double GroupRunnerManager::SecondsToNextInvite(const std::string& runnerTag) const {
    const auto next = _nextInvites.find(runnerTag);
    return next == _nextInvites.end() ? 0 : std::max(0., next->second - Time().UnscaledNow());
}

}  // namespace Orvanta
