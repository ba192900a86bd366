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

// Posted when the host has started a race. The race runs in the host's game, at this address. If the address
// is empty, the backend finds a game server.
struct GroupPlayEvent {
    std::string Address;
};

// The player's party. While the player is in the lobby, the party is open: a GroupStream connects it with the
// other members.
class GroupSessionManager final : public Singleton<GroupSessionManager> {
public:
    static bool IsEnteredGroup();  // according to the account, whether the party is open or not
    // Returns null unless the party is open.
    const GroupSessionInfo* GroupInfo() const { return _party ? &*_party : nullptr; }

    Task<> CreateGroup();                    // keeps the current party if there is one
    Task<> JoinGroup(std::string roomCode);  // leaves the current party
    Task<> LeaveGroup();
    Task<> InviteGroup(std::string runnerTag);  // creates a party if there is none
    Task<> RespondInviteGroup(std::string groupName, bool isAccept);

    void OpenGroup();      // connects to the party that the account names
    void CloseGroup();     // disconnects; the player stays a member
    void Forget();         // also suppresses the message that the player has been removed
    void FollowAccount();  // opens or closes the party after the account has changed

    Task<Commons::MapEntry> GetMapDataAsync();  // of the map that the host has chosen

    // Waits until all members are connected, for a few seconds at most.
    Task<> WaitForMembers();
    // Sends a message about the party to the backend, which notifies the members. Waits up to 10 seconds for
    // the stream to be open.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});
    // Starts a race for all members. Only the host may call it; its own game starts with the GroupPlayEvent
    // too. Throws an RpcError if the backend doesn't confirm it.
    Task<> CallToPlay(Frontend::GroupStreamObject race);
    bool IsCutOff() const { return _stream && _stream->IsBroken(); }  // true while reconnecting
    // Tells the party that the player is back in the lobby, for example when a race couldn't start.
    void StopPlaying();

private:
    static Task<> CreateNew();
    static Task<> Leave();
    Task<> Join(std::string roomCode);
    Task<> Accept(std::string groupName, bool isAccept);
    void CheckMembership();
    Task<> Enter(std::string groupName);
    void HandleMessage(const Frontend::GroupStreamObject& message);
    void HandlePlaying(const Frontend::GroupStreamObject& message);
    void HandleLeaving(const std::string& userId);
    static Task<> AnnounceRemoval();

    std::optional<GroupSessionInfo> _party;
    std::string _lastParty;      // the party that the player was last shown, kept during races
    Commons::MapEntry _mapData;  // the last result of GetMapDataAsync
    std::unique_ptr<GroupStream> _stream;
    Task<> _leaving, _joining;
    bool _isCalled = false;  // the host has started a race, and the player hasn't entered it yet
};

}  // namespace Orvanta
