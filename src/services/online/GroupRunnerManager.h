#pragma once

#include <map>
#include <set>
#include <vector>

#include "foundations/Singleton.h"
#include "online/GroupRunnerData.h"
#include "tasks/Task.h"

namespace Orvanta {

// Posted when one of the lists of other players has been fetched, or when HasRequested or SecondsToNextInvite
// has changed.
struct GroupRunnerEvent {
    enum class E { AsyncNormal, AsyncInvite, AsyncRequest };
    E EventType;
};

// Posted when the player gets an invitation or a friend request.
struct GroupRunnerNewsEvent {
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
    int GetRunnerOnlineCount() const;
    void Clear();
    // Only the tag is set if that player isn't a friend.
    GroupRunnerData Find(const std::string& runnerTag) const;

    Task<> AsyncAllData();
    Task<> AsyncRunnerData();
    Task<> AsyncPresence();  // without fetching the list of friends again
    Task<> AsyncInvitesData(
        bool toastTrigger);  // `toastTrigger`: posts GroupRunnerNewsEvent for the first new one
    Task<> AsyncRequestsData(bool toastTrigger);

    // Returns the tags of players whose names match, without the player's own.
    Task<std::vector<std::string>> SearchRunnerData(std::string runnerName);

    Task<> RequestRunner(std::string runnerTag);
    // When these two calls succeed, they start to update the lists, but don't wait for the result.
    Task<> RespondRequestRunner(std::string runnerTag, bool runnerAccept);
    Task<> RemoveRunner(std::string runnerTag);

    // These functions tell the friend list which buttons to disable. After a friend request, the player can't
    // send that runner another one until it is accepted or the player signs out. After an invitation, the
    // player can't send that runner another one for 10 seconds.
    bool HasRequested(const std::string& runnerTag) const { return _requested.contains(runnerTag); }
    void SetInvited(const std::string& runnerTag);
    double SecondsToNextInvite(const std::string& runnerTag) const;  // 0 if an invitation is possible now

private:
    Task<> KeepFriendsUpToDate();
    Task<> FetchFriends();

    Runners _groupRunners, _groupInvites, _groupRequests;
    std::set<std::string> _requested;
    std::map<std::string, double> _nextInvites;  // the time from which a player can be invited again
    Task<> _refresh;
    bool _isOutdated = false;         // another refresh was requested since the current one began
    bool _isAccountOutdated = false;  // the list of friends must be fetched too
};

}  // namespace Orvanta
