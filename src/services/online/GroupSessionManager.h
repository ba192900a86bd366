#pragma once

#include <memory>
#include <optional>

#include "calls/Map.h"
#include "foundations/Singleton.h"
#include "online/GroupSessionInfo.h"
#include "online/GroupStream.h"

namespace Orvanta {

// Posted when the player's party has changed.
struct GroupLobbyEvent {};

// Posted when the host has started a race. If the host's game runs the race, Address is the address of that
// game. Address is empty if the race runs on a game server, which the backend chooses.
struct GroupPlayEvent {
    std::string Address;
};

// The player's party. While the player is in the lobby, the game opens the party: a GroupStream exchanges
// messages with the other members. During races, the party is closed, but the player is still a member.
class GroupSessionManager final : public Singleton<GroupSessionManager> {
public:
    // Returns whether the player is in a party, according to the account. The party may be closed.
    static bool IsEnteredGroup();
    // Returns null if the party is closed.
    const GroupSessionInfo* GroupInfo() const { return _party ? &*_party : nullptr; }

    Task<> CreateGroup();                    // only opens the party if the player is already in one
    Task<> JoinGroup(std::string roomCode);  // the player leaves the current party
    Task<> LeaveGroup();
    Task<> InviteGroup(std::string runnerTag);  // creates a party if the player is in none
    Task<> RespondInviteGroup(std::string groupName, bool isAccept);

    void OpenGroup();   // connects to the party whose id is in the player's account
    void CloseGroup();  // disconnects; the player stays a member
    // Disconnects from a party that the player has left. Also prevents the lobby from announcing later that
    // the player isn't in the party any more.
    void Forget();
    // Connects to the party whose id is in the player's account, and disconnects from any other party.
    void SwitchToPartyOfAccount();

    // Returns the map that the host has chosen, or an empty entry.
    Task<Commons::MapEntry> GetMapDataAsync();

    // Waits until all members are connected, for a few seconds at most.
    Task<> WaitForDisconnectedMembers();
    // Sends a message about the party to the backend, which notifies the members. Waits up to 10 seconds for
    // the stream to be open.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});
    // Starts a race for all members. Only the host may call this. Like the other members' games, the host's
    // game begins the race only after the GroupPlayEvent. Throws an RpcError if the backend doesn't confirm
    // the start.
    Task<> StartRace(Frontend::GroupStreamObject startMessage);
    bool IsConnectionBroken() const { return _stream && _stream->IsBroken(); }  // true while reconnecting
    // Notifies the party that the player is back in the lobby, for example when a race couldn't start.
    void NotifyPartyOfReturn();

private:
    static Task<> CreateNewGroup();
    static Task<> CallLeaveGroup();
    Task<> CallJoinGroup(std::string roomCode);
    Task<> CallRespondInvite(std::string partyId, bool isAccept);
    void HandleAccountWithoutParty();
    bool ShouldBeConnected() const;
    bool IsOpen(const std::string& partyId) const;
    void DisconnectFromOldParty();
    void AnnounceLostMembership();
    void CheckMembership();
    Task<> EnterGroup(std::string partyId);
    void HandleMessage(const Frontend::GroupStreamObject& message);
    void HandleMember(const Frontend::GroupStreamObject& message);
    void HandlePlaying(const Frontend::GroupStreamObject& message);
    void HandleLeaving(const std::string& userId);
    static Task<> AnnounceRemoval();

    std::optional<GroupSessionInfo> _party;  // empty unless the party is open
    // The party that was open last. Unlike _party, this id is kept during races. So if the player is removed
    // from the party during a race, the lobby can say so.
    std::string _lastPartyId;
    Commons::MapEntry _mapData;  // the last result of GetMapDataAsync
    std::unique_ptr<GroupStream> _stream;
    Task<> _leaving, _joining;
    bool _isRaceStarting = false;  // the host has started a race, and the player hasn't entered it yet
};

}  // namespace Orvanta
