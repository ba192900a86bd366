#pragma once

#include <string>
#include <vector>

#include "calls/Group.h"

namespace Orvanta {

// A member of the player's party.
struct GroupParticipantInfo {
    std::string UserId, RunnerTag;
    int HeroId = 0, SkinId = 0;
    bool IsPlaying = false;  // not back in the lobby yet
    bool IsHere = false;     // connected to the party, or in another race: the host needn't wait for them
};

// The state of the player's party, built from the messages of its GroupStream.
class GroupSessionInfo {
public:
    std::string GroupName;  // also the code with which others join
    std::string HostUid;
    std::string MapId;  // "Orvanta-Harbour"; empty for matchmaking

    bool IsHost() const;
    bool IsFull() const;
    bool IsAllReady() const;
    bool AreAllHere() const;                      // false while a member reconnects
    bool Knows(const std::string& userId) const;  // may be false right after a reconnect
    bool IsPlaying(const std::string& userId) const;
    // In the order in which they joined.
    const std::vector<GroupParticipantInfo>& GetParticipants() const { return _participants; }

    void UpdateParticipant(const Frontend::GroupStreamObject& message);
    void SetPlaying(const std::string& userId);
    void RemoveParticipant(const std::string& userId);
    void ForgetParticipants() { _participants.clear(); }

private:
    std::vector<GroupParticipantInfo> _participants;
};

}  // namespace Orvanta
