#pragma once

#include <string>
#include <vector>

#include "calls/Group.h"

namespace Orvanta {

// A member of the player's party.
struct GroupParticipantInfo {
    std::string UserId, RunnerTag;
    int HeroId = 0, SkinId = 0;
    bool IsPlaying = false;  // from the start of the party's race until the member is back in the lobby
    // Whether the host has to wait for this member before a race. True while the member is still in the
    // party's last race or isn't connected to the party. False if the member is in a race without the party.
    bool IsAwaitedByHost = true;
};

// The state of the player's party, built from the messages of its GroupStream.
class GroupSessionInfo {
public:
    std::string GroupName;  // the party's id, which is also the code for joining it
    std::string HostUid;
    std::string MapId;  // "Orvanta-Harbour"; empty for matchmaking

    bool IsHost() const;
    bool IsFull() const;
    bool IsAllReady() const;           // whether no member is playing
    bool IsWaitingForMembers() const;  // whether the host has to wait for a member
    // Returns whether this player is a member. May return false right after a reconnect, until the backend
    // has sent the members again.
    bool Knows(const std::string& userId) const;
    bool IsPlaying(const std::string& userId) const;
    // Returns the members in the order in which they joined.
    const std::vector<GroupParticipantInfo>& GetParticipants() const { return _participants; }

    void UpdateParticipant(const Frontend::GroupStreamObject& message);
    void SetPlaying(const std::string& userId);
    void RemoveParticipant(const std::string& userId);
    void ForgetParticipants() { _participants.clear(); }

private:
    std::vector<GroupParticipantInfo> _participants;
};

}  // namespace Orvanta
