#pragma once

#include <string>
#include <vector>

#include "calls/Group.h"

namespace Orvanta {

// Somebody in the player's party, as the others see them.
struct GroupParticipantInfo {
    std::string UserId, RunnerTag;
    int HeroId = 0, SkinId = 0;
    bool IsPlaying = false;  // not back in the lobby yet
    bool IsHere = false;     // hears when the host presses Play
};

// The party that is open in the lobby, as its members have told.
class GroupSessionInfo {
public:
    std::string GroupName;  // also the code by which others come in
    std::string HostUid;
    std::string MapId;  // "Orvanta-Harbour"; empty: the backend finds them a race

    bool IsHost() const;
    bool IsFull() const;
    bool IsAllReady() const;
    bool AreAllHere() const;  // false while lines that have broken come back
    bool Knows(const std::string& userId) const;  // not yet when a broken line has just come back
    bool IsPlaying(const std::string& userId) const;
    // In the order in which they came.
    const std::vector<GroupParticipantInfo>& GetParticipants() const { return _participants; }

    void UpdateParticipant(const Frontend::GroupStreamObject& news);
    void SetPlaying(const std::string& userId);
    void RemoveParticipant(const std::string& userId);
    void ForgetParticipants() { _participants.clear(); }

private:
    std::vector<GroupParticipantInfo> _participants;
};

}  // namespace Orvanta
