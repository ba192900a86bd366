#pragma once

#include <memory>
#include <optional>

#include "calls/Map.h"
#include "foundations/Singleton.h"
#include "online/GroupSessionInfo.h"
#include "online/GroupStream.h"

namespace Orvanta {

// The player's party, or something in it, is new.
struct GroupLobbyEvent {};

// The host has pressed Play, and holds the race at this address; empty: the backend finds one.
struct GroupPlayEvent {
    std::string Address;
};

// The party with which the player races. It is open as long as the player stands in the lobby: then
// they hear of the others, and the others see them.
class GroupSessionManager final : public Singleton<GroupSessionManager> {
public:
    static bool IsEnteredGroup();  // as the backend knows it
    const GroupSessionInfo* GroupInfo() const {
        return _party ? &*_party : nullptr;
    }  // none unless it is open

    Task<> CreateGroup();                    // who is in one stays there
    Task<> JoinGroup(std::string roomCode);  // leaves any other
    Task<> LeaveGroup();
    Task<> InviteGroup(std::string runnerTag);  // into a new one if there is none
    Task<> RespondInviteGroup(std::string groupName, bool isAccept);

    void OpenGroup();   // the one that the account names
    void CloseGroup();  // the backend still counts the player as a member
    void Forget();      // the player knows of being out
    void FollowAccount();

    Task<Commons::MapEntry> GetMapDataAsync();  // of the map that the host has chosen

    // Until all can hear the player, for some seconds at most.
    Task<> WaitForMembers();
    // To all who are in it, as soon as its line is open.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});
    // On the host: all shall race, and the host's game too begins when the backend has told it. RpcError if nobody hears it.
    Task<> CallToPlay(Frontend::GroupStreamObject race);
    bool IsCutOff() const { return _stream && _stream->IsBroken(); }  // from the others, for a while
    // The player has pressed Play, or followed the host, and there was no race.
    void StopPlaying();

private:
    static Task<> Found();
    static Task<> Leave();
    Task<> Join(std::string roomCode);
    Task<> Accept(std::string groupName, bool isAccept);
    void CheckMembership();
    Task<> Enter(std::string groupName);
    void Hear(const Frontend::GroupStreamObject& news);
    void HearOfPlaying(const Frontend::GroupStreamObject& news);
    void HearOfLeaving(const std::string& userId);
    static Task<> TellWhereTheyAre();

    std::optional<GroupSessionInfo> _party;
    std::string _lastParty;      // the player's, as far as they know; also in a race
    Commons::MapEntry _mapData;  // the latest that was asked for
    std::unique_ptr<GroupStream> _stream;
    Task<> _leaving, _joining;
    bool _isCalled = false;  // to a race, and not there yet
};

}  // namespace Orvanta
