#pragma once

#include <memory>

#include "foundations/Singleton.h"
#include "online/GroupStream.h"

namespace Orvanta {

// The party with which the player races. So far its members can only be invited, and offered a map.
class GroupSessionManager final : public Singleton<GroupSessionManager> {
public:
    static bool IsEnteredGroup();  // as the backend knows it

    Task<> CreateGroup();  // who is in one stays there
    Task<> LeaveGroup();
    Task<> InviteGroup(std::string runnerTag);  // into a new one if he is in none
    Task<> RespondInviteGroup(std::string groupName, bool isAccept);
    void CloseGroup() { _stream.reset(); }  // the backend still counts him as a member

    // To all who are in it, as soon as its line is open.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request);

private:
    static Task<> Found();
    void OpenGroup();

    std::unique_ptr<GroupStream> _stream;
};

}  // namespace Orvanta
