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

// The host has pressed Play. He holds the race himself at this address; empty: the backend finds one.
struct GroupPlayEvent {
    std::string Address;
};

// The party with which the player races. It is open as long as he stands in the lobby: then he hears of the others, and they
// see him.
class GroupSessionManager final : public Singleton<GroupSessionManager> {
public:
    static bool IsEnteredGroup();  // as the backend knows it
    const GroupSessionInfo* GroupInfo() const {
        return _party ? &*_party : nullptr;
    }  // none unless it is open

    Task<> CreateGroup();                    // who is in one stays there
    Task<> JoinGroup(std::string roomCode);  // out of the one that he is in
    Task<> LeaveGroup();
    Task<> InviteGroup(std::string runnerTag);  // into a new one if he is in none
    Task<> RespondInviteGroup(std::string groupName, bool isAccept);

    void OpenGroup();   // the one that his account names
    void CloseGroup();  // the backend still counts him as a member
    void Forget();      // he knows that he isn't in it any more
    void FollowAccount();

    Task<Commons::MapEntry> GetMapDataAsync();  // of the map that the host has chosen

    // Until all can hear him, for some seconds at most.
    Task<> WaitForMembers();
    // To all who are in it, as soon as its line is open.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});
    // On the host: all shall race, and he too begins when the backend has told him. RpcError if nobody hears it.
    Task<> CallToPlay(Frontend::GroupStreamObject race);
    bool IsCutOff() const { return _stream && _stream->IsBroken(); }  // from the others, for a while
    // He has pressed Play, or followed the host, and there was no race.
    void StopPlaying();

private:
    static Task<> Found();
    static Task<> Leave();
    void AskWhetherHeIsIn();
    Task<> Enter(std::string groupName);
    void Hear(const Frontend::GroupStreamObject& news);
    void HearOfPlaying(const Frontend::GroupStreamObject& news);
    void HearOfLeaving(const std::string& userId);

    std::optional<GroupSessionInfo> _party;
    std::string _lastParty;      // in which he thinks that he is, also in a race
    Commons::MapEntry _mapData;  // the latest that was asked for
    std::unique_ptr<GroupStream> _stream;
    Task<> _leaving;
};

}  // namespace Orvanta
