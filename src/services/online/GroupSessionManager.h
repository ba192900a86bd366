#pragma once

#include <memory>

#include "foundations/Singleton.h"
#include "online/GroupStream.h"

namespace Orvanta {

// The party with which the player races. So far it is only opened to offer the others a map.
class GroupSessionManager final : public Singleton<GroupSessionManager> {
public:
    static bool IsEnteredGroup();  // as the backend knows it

    Task<> CreateGroup();                   // who is in one stays there
    void CloseGroup() { _stream.reset(); }  // the backend still counts him as a member

    // To all who are in it, as soon as its line is open.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request);

private:
    static Task<> Found();
    void OpenGroup();

    std::unique_ptr<GroupStream> _stream;
};

}  // namespace Orvanta
