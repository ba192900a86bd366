#pragma once

#include <map>
#include <set>
#include <vector>

#include "foundations/Singleton.h"
#include "online/GroupRunnerData.h"
#include "tasks/Task.h"

namespace Orvanta {

// One of the lists of other players is new.
struct GroupRunnerEvent {
    enum class E { AsyncNormal, AsyncInvite, AsyncRequest };
    E EventType;
};

// Somebody has just invited the player, or asked to be friends.
struct GroupRunnerNewsEvent {
    GroupRunnerData Runner;
};

// The player's friends and what they do, and who waits for an answer. Lists are as the backend told them last; what
// fails leaves them as they were, and throws.
class GroupRunnerManager final : public Singleton<GroupRunnerManager> {
public:
    using Runners = std::vector<GroupRunnerData>;

    const Runners& GetRunnerData() const { return _groupRunners; }
    const Runners& GetInvitesData() const { return _groupInvites; }
    const Runners& GetRequestsData() const { return _groupRequests; }
    int GetRunnerOnlineCount() const;
    void Clear();
    GroupRunnerData Find(const std::string& runnerTag) const;  // or what is known of a stranger

    Task<> AsyncAllData();
    Task<> AsyncRunnerData();
    Task<> AsyncPresence();                      // of those whom the account names already
    Task<> AsyncInvitesData(bool toastTrigger);  // tells of the first new one
    Task<> AsyncRequestsData(bool toastTrigger);

    // Tags of those who are called like that, without the player's own.
    Task<std::vector<std::string>> SearchRunnerData(std::string runnerName);

    // The lists follow by themselves.
    Task<> RequestRunner(std::string runnerTag);
    Task<> RespondRequestRunner(std::string runnerTag, bool runnerAccept);
    Task<> RemoveRunner(std::string runnerTag);

    // Who has been asked isn't asked all the time.
    bool HasRequested(const std::string& runnerTag) const { return _requested.contains(runnerTag); }
    void SetInvited(const std::string& runnerTag);
    double SecondsToNextInvite(const std::string& runnerTag) const;  // 0: now

private:
    Task<> KeepFriendsUpToDate();
    Task<> FetchFriends();

    Runners _groupRunners, _groupInvites, _groupRequests;
    std::set<std::string> _requested;
    std::map<std::string, double> _nextInvites;  // when they can be invited again
    Task<> _refresh;
    bool _isOutdated = false;         // something has changed since the refresh began,
    bool _isAccountOutdated = false;  // perhaps also who they are
};

}  // namespace Orvanta
