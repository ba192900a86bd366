/*
 * Lets players find each other, become friends, end friendships and see who is online. Clients
 * name other players by their tags, while friendships and invitations work with account ids, so
 * the handlers first translate the tag. Changes that concern the other player end with a
 * notification to that player, and calls that change nothing return before it.
 */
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
    // A query that is blank or too long gets an empty result instead of an error. The length is in
    // bytes, after trimming: 51 letters of two bytes each make 102 and find nothing.
    if (query.empty() || query.size() > maxLength) return;
    // The search returns account ids, but clients know players only by tag, so each result needs
    // another query.
    for (const std::string& playerId : FindByName(account.Store, NameKind::Player, query, maxResults))
        response.add_runnertags(account.Store.Run("SELECT tag FROM account WHERE id = ?", playerId).Text(0));
}
const CallHandler searchRunner(Calls::Friend::SearchRunner, SearchRunner);

// Sends a friend request, which expires after 30 days. While it is open, repeated requests are ignored, so
// that the other player is notified only once.
void FriendInvite(
    Account& account, const Frontend::FriendInviteRequest& request, Frontend::FriendInviteResponse&) {
    const std::string otherId = FindPlayer(account, request.runnertag());
    if (otherId == account.Id())
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "players can't befriend themselves");
    if (AreFriends(account, otherId))
        throw Refusal(grpc::StatusCode::ALREADY_EXISTS, "the players are friends already");
    if (HasInvited(account, otherId, NoParty)) return;
    Invite(account, otherId, NoParty, std::chrono::days(30));
    Notify(otherId, Frontend::SERVER_NOTIFICATION_FRIEND);
}
const CallHandler friendInvite(Calls::Friend::FriendInvite, FriendInvite);

// Puts each open friend request into one of two lists, depending on whether it is new to the
// player.
void ListFriendInvites(Account& account, const Frontend::ListFriendInvitesRequest&,
    Frontend::ListFriendInvitesResponse& response) {
    for (const Invitation& invitation : ListAndMarkInvitations(account, InvitationKind::Friend)) {
        Commons::FriendInvite& entry =
            invitation.IsNew ? *response.add_newinvites() : *response.add_invites();
        entry.set_fromrunnertag(invitation.HostTag);
        *entry.mutable_expiration() = TimestampOf(invitation.Expiration);
    }
}
const CallHandler listFriendInvites(Calls::Friend::ListFriendInvites, ListFriendInvites);

void RespondFriendInvite(Account& account, const Frontend::RespondFriendInviteRequest& request,
    Frontend::RespondFriendInviteResponse&) {
    const std::string otherId = FindPlayer(account, request.runnertag());
    // The request is deleted whether the player accepts or declines. Declining needs nothing more,
    // and the sender isn't notified of it.
    DeleteFriendRequest(account, otherId);
    if (!request.accept()) return;
    Befriend(account, otherId);
    Notify(otherId, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}
const CallHandler respondFriendInvite(Calls::Friend::RespondFriendInvite, RespondFriendInvite);

// Ends the friendship for both players. The other one gets the same notification as after an
// accepted request.
void RemoveFriend(
    Account& account, const Frontend::RemoveFriendRequest& request, Frontend::RemoveFriendResponse&) {
    const std::string otherId = FindPlayer(account, request.runnertag());
    if (!AreFriends(account, otherId)) return;  // the other player has already ended the friendship
    EndFriendship(account, otherId);
    Notify(otherId, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}
const CallHandler removeFriend(Calls::Friend::RemoveFriend, RemoveFriend);

// Returns the statuses in the same order as the players in the request, because clients rely on this order.
// Unknown players and players who aren't friends are reported as offline.
void ListOnlineStatuses(Account& account, const Frontend::ListOnlineStatusesRequest& request,
    Frontend::ListOnlineStatusesResponse& response) {
    constexpr int maxPlayers = 200;
    // Each player costs at least one database query, so the size is checked before the loop. 200
    // players are still accepted, 201 are not.
    if (request.runnertags_size() > maxPlayers)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the request has more than 200 players");
    for (const std::string& tag : request.runnertags()) {
        const std::string otherId = account.Store.Run("SELECT id FROM account WHERE tag = ?", tag).Text(0);
        // Added before the friendship check, so that each tag gets an entry, even an unknown or
        // repeated one. Skipping one would shift all later statuses.
        Frontend::OnlineStatus& status = *response.add_statuses();  // offline by default
        if (AreFriends(account, otherId)) status = StatusOf(account, otherId);
        // Must follow the assignment above, which replaces the whole message, including its tag.
        status.set_runnertag(tag);
    }
}
const CallHandler listOnlineStatuses(Calls::Friend::ListOnlineStatuses, ListOnlineStatuses);

}  // namespace
}  // namespace Orvanta::Backend
