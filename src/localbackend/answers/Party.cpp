#include "calls/Group.h"
#include "rules/Collection.h"
#include "server/Alone.h"
#include "server/Database.h"

// A party of one: to choose a map and to be its host.

namespace Orvanta::Backend {
namespace {

const Answer invite(Calls::Group::Invite, NobodyIsThere);
const Answer respondInvite(Calls::Group::RespondInvite, NobodyIsThere);
const Answer kick(Calls::Group::Kick, NobodyIsThere);
const Answer listInvites(Calls::Group::ListInvites, NothingIsThere);

void CreateGroup(
    Account& account, const Frontend::CreateGroupRequest& request, Frontend::CreateGroupResponse&) {
    const std::string& id = request.roomid();
    if (id.empty() || id.size() > 32)  // that a match can name
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no party can have this id");
    if (!account.State.currentgroupid().empty() || account.Store.Run("SELECT 1 FROM party WHERE id = ?", id))
        throw Refusal(
            grpc::StatusCode::ALREADY_EXISTS, "the player is in a party, or there is one of this id");
    account.Store.Run("INSERT INTO party (id) VALUES (?)", id);
    account.State.set_currentgroupid(id);
}
const Answer createGroup(Calls::Group::CreateGroup, CreateGroup);

void JoinGroup(
    Account& account, const Frontend::JoinGroupRequest& request, Frontend::JoinGroupResponse& response) {
    if (request.roomcode().empty() || request.roomcode() != account.State.currentgroupid())
        NobodyIsThere(account, request, response);
    response.set_roomid(request.roomcode());
}
const Answer joinGroup(Calls::Group::JoinGroup, JoinGroup);

void LeaveGroup(Account& account, const Frontend::LeaveGroupRequest&, Frontend::LeaveGroupResponse&) {
    account.Store.Run("DELETE FROM party WHERE id = ?", account.State.currentgroupid());
    account.State.clear_currentgroupid();
}
const Answer leaveGroup(Calls::Group::LeaveGroup, LeaveGroup);

Frontend::GroupStreamObject News(const Account& account, Frontend::GroupNotificationType type) {
    Frontend::GroupStreamObject news;
    news.set_groupid(account.State.currentgroupid());
    news.set_type(type);
    news.set_uid(account.Id());
    return news;
}

// Who joins hears of all members, of the host and of the map. The host waits to hear his own news before he acts.
void GroupStream(Account& account, const Frontend::GroupStreamObject& heard,
    std::vector<Frontend::GroupStreamObject>& answers) {
    const std::string& id = account.State.currentgroupid();
    if (id.empty())  // left meanwhile, in another window of the game
        return answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_LEAVE));
    const auto tellMap = [&](const std::string& map) {
        answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_MAP_CHANGE));
        answers.back().set_mapid(map);
    };
    switch (heard.type()) {
        case Frontend::GROUP_NOTIFICATION_JOIN: {
            answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_JOIN));
            answers.back().set_runnertag(account.State.userdata().runnertag());
            if (const auto* runner = FindRunner(account.State, account.State.selectedheroid()))
                *answers.back().mutable_hero() = *runner;
            answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_HOST_CHANGE));
            answers.back().set_hostuid(account.Id());
            const std::string map = account.Store.Run("SELECT map FROM party WHERE id = ?", id).Text(0);
            if (!map.empty()) tellMap(map);
            return;
        }
        case Frontend::GROUP_NOTIFICATION_MAP_CHANGE:
            account.Store.Run("UPDATE party SET map = ? WHERE id = ?", heard.mapid(), id);
            return tellMap(heard.mapid());
        case Frontend::GROUP_NOTIFICATION_PLAYING:
            return answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_PLAYING));
        default:
            return;
    }
}
const StreamAnswer groupStream(Calls::Group::GroupStream, GroupStream);

}  // namespace
}  // namespace Orvanta::Backend
