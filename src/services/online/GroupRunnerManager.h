#pragma once

#include <map>
#include <set>
#include <vector>

#include "foundations/Singleton.h"
#include "online/GroupRunnerData.h"
#include "tasks/Task.h"

namespace Orvanta {

// Posted when one of the lists in the GroupRunnerManager has been fetched, or when the result of HasRequested
// or SecondsToNextInvite has changed.
struct GroupRunnerEvent {
    enum class E { AsyncNormal, AsyncInvite, AsyncRequest };
    E EventType;
};

// Posted when the player gets an invitation or a friend request.
struct InviteOrRequestEvent {
    GroupRunnerData Runner;
};

// Caches the player's friends with their online status, invitations and friend requests, as the backend last
// sent them. A call that fails throws and leaves the lists unchanged.
class GroupRunnerManager final : public Singleton<GroupRunnerManager> {
public:
    using Runners = std::vector<GroupRunnerData>;

    const Runners& GetRunnerData() const { return _groupRunners; }
    const Runners& GetInvitesData() const { return _groupInvites; }
    const Runners& GetRequestsData() const { return _groupRequests; }
    int GetRunnerOnlineCount() const;  // how many friends are online
    void Clear();
    // Returns the friend with this tag. If that player isn't a friend, only the tag is set in the result.
    GroupRunnerData Find(const std::string& runnerTag) const;

    // --- fetch the lists from the backend

    Task<> AsyncAllData();
    Task<> AsyncRunnerData();  // the friends and their statuses
    Task<> AsyncStatuses();    // only the statuses of the known friends
    // If `toastTrigger` is true, these functions post an InviteOrRequestEvent for the first new entry.
    Task<> AsyncInvitesData(bool toastTrigger);
    Task<> AsyncRequestsData(bool toastTrigger);

    // Returns the tags of other players whose names match.
    Task<std::vector<std::string>> SearchRunnerData(std::string runnerName);

    // --- change the player's friends

    Task<> RequestRunner(std::string runnerTag);  // sends a friend request
    // RespondRequestRunner accepts or declines a friend request, RemoveRunner removes a friend. After a
    // success, both start to fetch the changed lists of friends and friend requests, but don't wait for them.
    Task<> RespondRequestRunner(std::string runnerTag, bool runnerAccept);
    Task<> RemoveRunner(std::string runnerTag);

    // Returns whether the player has already sent this runner a friend request. The friend list then disables
    // the button for sending one. Returns false again after the runner has become a friend.
    bool HasRequested(const std::string& runnerTag) const { return _requestedTags.contains(runnerTag); }
    // Call this after the player has invited this runner into the party. For 10 seconds, the friend list then
    // disables the button for inviting the runner.
    void SetInvited(const std::string& runnerTag);
    double SecondsToNextInvite(const std::string& runnerTag) const;  // 0 if an invitation is possible now

private:
    Task<> RefreshWhileOutdated();
    Task<> FetchAccount();
    Task<> FetchFriends();

    Runners _groupRunners, _groupInvites, _groupRequests;
    std::set<std::string> _requestedTags;  // the players to whom this player has sent a friend request
    std::map<std::string, double> _nextInviteTimes;  // by the tag of the player who was invited
    Task<> _refresh;
    bool _isOutdated = false;         // another refresh was requested since the current one began
    bool _isAccountOutdated = false;  // the account, which contains the list of friends, must be fetched too
};

}  // namespace Orvanta
