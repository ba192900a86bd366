#include "rules/people/Friends.h"

#include "calls/Friend.h"
#include "core/Text.h"
#include "rules/Names.h"
#include "rules/people/Invitations.h"
#include "rules/people/Presence.h"
#include "server/CallHandler.h"
#include "store/Database.h"

namespace Orvanta::Backend {
namespace {

void SearchRunner(Account& account, const Frontend::SearchRunnerRequest& request,
    Frontend::SearchRunnerResponse& response) {
    const std::string query = Trim(request.query());
    constexpr size_t maxLength = 100, maxResults = 50;
    if (query.empty() || query.size() > maxLength) return;
    for (const std::string& player : FindByName(account.Store, NameKind::Player, query, maxResults))
        response.add_runnertags(account.Store.Run("SELECT tag FROM account WHERE id = ?", player).Text(0));
}
const CallHandler searchRunner(Calls::Friend::SearchRunner, SearchRunner);

// Sends a friend request, which expires after 30 days. While it is open, repeated requests are ignored, so
// that the other player is notified only once.
void FriendInvite(
    Account& account, const Frontend::FriendInviteRequest& request, Frontend::FriendInviteResponse&) {
    const std::string other = FindPlayer(account, request.runnertag());
    if (other == account.Id())
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "players can't befriend themselves");
    if (AreFriends(account, other))
        throw Refusal(grpc::StatusCode::ALREADY_EXISTS, "the players are friends already");
    constexpr const char* noParty = "";  // a friend request
    if (HasInvited(account, other, noParty)) return;
    Invite(account, other, noParty, std::chrono::days(30));
    Notify(other, Frontend::SERVER_NOTIFICATION_FRIEND);
}
const CallHandler friendInvite(Calls::Friend::FriendInvite, FriendInvite);

void ListFriendInvites(Account& account, const Frontend::ListFriendInvitesRequest&,
    Frontend::ListFriendInvitesResponse& response) {
    for (const Invitation& each : ReadInvitations(account, InvitationKind::Friend)) {
        Commons::FriendInvite& request = each.IsNew ? *response.add_newinvites() : *response.add_invites();
        request.set_fromrunnertag(each.HostTag);
        *request.mutable_expiration() = TimestampOf(each.Expiration);
    }
}
const CallHandler listFriendInvites(Calls::Friend::ListFriendInvites, ListFriendInvites);

void RespondFriendInvite(Account& account, const Frontend::RespondFriendInviteRequest& request,
    Frontend::RespondFriendInviteResponse&) {
    const std::string other = FindPlayer(account, request.runnertag());
    DeleteFriendRequest(account, other);
    if (!request.accept()) return;
    Befriend(account, other);
    Notify(other, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}
const CallHandler respondFriendInvite(Calls::Friend::RespondFriendInvite, RespondFriendInvite);

void RemoveFriend(
    Account& account, const Frontend::RemoveFriendRequest& request, Frontend::RemoveFriendResponse&) {
    const std::string other = FindPlayer(account, request.runnertag());
    if (!AreFriends(account, other)) return;  // the other player has already ended the friendship
    EndFriendship(account, other);
    Notify(other, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}
const CallHandler removeFriend(Calls::Friend::RemoveFriend, RemoveFriend);

// Returns the statuses in the order of the request, which clients rely on. Players who aren't friends are
// reported as offline.
void ListOnlineStatuses(Account& account, const Frontend::ListOnlineStatusesRequest& request,
    Frontend::ListOnlineStatusesResponse& response) {
    constexpr int maxPlayers = 200;
    if (request.runnertags_size() > maxPlayers)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the request has more than 200 players");
    for (const std::string& tag : request.runnertags()) {
        const std::string other = account.Store.Run("SELECT id FROM account WHERE tag = ?", tag).Text(0);
        Frontend::OnlineStatus& status = *response.add_statuses();
        if (AreFriends(account, other)) status = StatusOf(account, other);
        status.set_runnertag(tag);
    }
}
const CallHandler listOnlineStatuses(Calls::Friend::ListOnlineStatuses, ListOnlineStatuses);

}  // namespace
}  // namespace Orvanta::Backend
