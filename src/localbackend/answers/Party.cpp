/*
 * Lets players form a party, invite friends into it and hear what happens there. The party table
 * holds the id and the chosen map, while account.State.currentgroupid says which party a player is
 * in; most checks compare the request with it. Membership begins in CreateGroup or with an
 * accepted invitation, and JoinGroup only confirms it. GroupStream answers what the client sends
 * with News about the party, and stores the map for those who come later.
 */
#include "calls/Group.h"

#include <algorithm>

#include "rules/Collection.h"
#include "rules/people/Friends.h"
#include "rules/people/Invitations.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "server/Alone.h"
#include "server/Database.h"
#include "server/StreamAnswer.h"

// Those who race together. Its id is also the code by which others come in.

namespace Orvanta::Backend {
namespace {

const Answer kick(Calls::Group::Kick, NobodyIsThere);

void CreateGroup(
    Account& account, const Frontend::CreateGroupRequest& request, Frontend::CreateGroupResponse&) {
    const std::string& id = request.roomid();
    // The client chooses the id, from 1 to 32 bytes. An empty one is kept out because an empty
    // currentgroupid means that the player is in no party.
    if (id.empty() || id.size() > 32)  // that a match can name
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no party can have this id");
    if (!account.State.currentgroupid().empty() || account.Store.Run("SELECT 1 FROM party WHERE id = ?", id))
        throw Refusal(
            grpc::StatusCode::ALREADY_EXISTS, "the player is in a party, or there is one of this id");
    // The party's row is there before its first member joins.
    account.Store.Run("INSERT INTO party (id) VALUES (?)", id);
    JoinParty(account, id);
}
const Answer createGroup(Calls::Group::CreateGroup, CreateGroup);

void JoinGroup(
    Account& account, const Frontend::JoinGroupRequest& request, Frontend::JoinGroupResponse& response) {
    // Somebody without a party has an empty currentgroupid, which an empty code would equal; hence
    // the first test.
    if (request.roomcode().empty() || request.roomcode() != account.State.currentgroupid())
        NobodyIsThere(account, request, response);
    response.set_roomid(request.roomcode());
}
const Answer joinGroup(Calls::Group::JoinGroup, JoinGroup);

void LeaveGroup(Account& account, const Frontend::LeaveGroupRequest&, Frontend::LeaveGroupResponse&) {
    LeaveParty(account);
}
const Answer leaveGroup(Calls::Group::LeaveGroup, LeaveGroup);

void InviteIntoGroup(Account& account, const Frontend::InviteRequest& request, Frontend::InviteResponse&) {
    const std::string& party = request.roomid();
    const std::string other = FindPlayer(account, request.runnertag());
    // The test for an empty id matters here as well: otherwise a player without a party would pass
    // as a member of "".
    if (party.empty() || party != account.State.currentgroupid() || !AreFriends(account, other))
        throw Refusal(
            grpc::StatusCode::PERMISSION_DENIED, "only members invite into a party, and only their friends");
    const std::vector<std::string> members = MembersOf(account, party);
    if (members.size() >= LargestParty || std::ranges::count(members, other))
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the party is full, or he is in it");
    // The invitation is stored before the other player is notified, so it is there when his client
    // asks for the list. It holds for ten minutes.
    Invite(account, other, party, std::chrono::minutes(10));
    Notify(other, Frontend::SERVER_NOTIFICATION_GROUP);
}
const Answer invite(Calls::Group::Invite, InviteIntoGroup);

void ListInvites(
    Account& account, const Frontend::ListInvitesRequest&, Frontend::ListInvitesResponse& response) {
    for (const Invitation& each : HearInvitations(account, true)) {
        // Each invitation goes into just one of the two lists, so the client can tell new ones
        // from those it has had before.
        Commons::GroupInvite& invite = each.IsNew ? *response.add_newinvites() : *response.add_invites();
        invite.set_fromrunnertag(each.HostTag);
        invite.set_roomid(each.Party);
        *invite.mutable_expiration() = TimestampOf(each.Expiration);
    }
}
const Answer listInvites(Calls::Group::ListInvites, ListInvites);

void RespondInvite(
    Account& account, const Frontend::RespondInviteRequest& request, Frontend::RespondInviteResponse&) {
    // The invitation ends whether he accepts or declines, and before he joins.
    EndPartyInvitation(account, request.roomid());
    if (request.accept()) JoinParty(account, request.roomid());
}
const Answer respondInvite(Calls::Group::RespondInvite, RespondInvite);

// The part that all news share: the party, the kind and whom it comes from. Callers add the rest
// to answers.back() right after pushing it.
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
    // A reference into account.State, not a copy: it follows any change of the party while this
    // function runs.
    const std::string& id = account.State.currentgroupid();
    if (id.empty())  // left meanwhile, in another window of the game
        return answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_LEAVE));
    const auto tellMap = [&](const std::string& map) {
        answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_MAP_CHANGE));
        answers.back().set_mapid(map);
    };
    switch (heard.type()) {
        // The braces are needed: without them the later cases would jump past the initialization
        // of map, which C++ forbids.
        case Frontend::GROUP_NOTIFICATION_JOIN: {
            answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_JOIN));
            answers.back().set_runnertag(account.State.userdata().runnertag());
            // If the selected runner isn't found, the news goes out without a hero.
            if (const auto* runner = FindRunner(account.State, account.State.selectedheroid()))
                *answers.back().mutable_hero() = *runner;
            answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_HOST_CHANGE));
            // The host is whoever MembersOf names first, so its order decides, and front() needs
            // at least one member.
            answers.back().set_hostuid(MembersOf(account, id).front());
            const std::string map = account.Store.Run("SELECT map FROM party WHERE id = ?", id).Text(0);
            if (!map.empty()) tellMap(map);
            return;
        }
        case Frontend::GROUP_NOTIFICATION_MAP_CHANGE:
            // Stored as well as told, because the JOIN case reads the map from here for whoever
            // comes later.
            account.Store.Run("UPDATE party SET map = ? WHERE id = ?", heard.mapid(), id);
            return tellMap(heard.mapid());
        case Frontend::GROUP_NOTIFICATION_PLAYING:
            return answers.push_back(News(account, Frontend::GROUP_NOTIFICATION_PLAYING));
        // Other kinds, such as LEAVE, get no answer; leaving is done by LeaveGroup.
        default:
            return;
    }
}
const StreamAnswer groupStream(Calls::Group::GroupStream, GroupStream);

}  // namespace
}  // namespace Orvanta::Backend
