#pragma once

#include <string>

#include "calls/Friend.h"
#include "core/Clock.h"

namespace Orvanta {

enum class GroupRunnerType {
    None,
    Normal,   // a friend or a search result
    Invite,   // has invited the player into a party
    Request,  // wants to be the player's friend
};

// Another player, as shown in lists.
struct GroupRunnerData {
    GroupRunnerType RunnerType = GroupRunnerType::Normal;
    std::string RunnerTag;      // Kim#0001
    bool RunnerEnable = false;  // true for friends
    Frontend::ClientNotificationType RunnerStatus = Frontend::PING_OFFLINE;
    std::string RunnerRoom;    // the party of the friend or of the invitation; empty if there is none
    DateTime RunnerTimeStamp;  // when the invitation expires

    std::string RunnerName() const { return RunnerTag.substr(0, RunnerTag.find('#')); }
    std::string RunnerCode() const {  // #0001
        const size_t code = RunnerTag.find('#');
        return code == RunnerTag.npos ? "" : RunnerTag.substr(code);
    }
};

}  // namespace Orvanta
