#include "rules/people/Invitations.h"

#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

void DeleteExpired(const Account& account) {
    account.Store.Run("DELETE FROM invitation WHERE expiration <= ?", account.Now);
}

// Runs a DELETE statement with the player's id and `otherId` as parameters. Throws a Refusal if that deletes
// nothing.
void Delete(const Account& account, std::string_view sql, const std::string& otherId) {
    DeleteExpired(account);
    const bool existed = account.Store.Change(sql, account.Id(), otherId);
    if (!existed) throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such invitation any more");
}

// Counts friend requests and invitations into parties separately, so that friend requests from strangers
// can't block invitations from friends.
void LimitOpenInvitations(const Account& account, const std::string& guestId, const std::string& partyId) {
    constexpr int64_t maxOpen = 50;
    const int64_t isFriendRequest = partyId == NoParty;  // 0 or 1, like the condition in SQL
    const auto received = account.Store.Run(
        "SELECT count(*) FROM invitation WHERE guest = ? AND (party = '') = ?", guestId, isFriendRequest);
    const auto sent = account.Store.Run(
        "SELECT count(*) FROM invitation WHERE host = ? AND (party = '') = ?", account.Id(), isFriendRequest);
    if (received.Int(0) >= maxOpen || sent.Int(0) >= maxOpen)
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "one of the players has too many open invitations");
}

}  // namespace

void Invite(const Account& account, const std::string& guestId, const std::string& partyId,
    std::chrono::seconds lifetime) {
    DeleteExpired(account);
    if (!HasInvited(account, guestId, partyId)) LimitOpenInvitations(account, guestId, partyId);
    account.Store.Run(
        "INSERT OR REPLACE INTO invitation (guest, host, party, expiration) VALUES (?, ?, ?, ?)", guestId,
        account.Id(), partyId, account.Now + lifetime);
}

bool HasInvited(const Account& account, const std::string& guestId, const std::string& partyId) {
    return bool(account.Store.Run(
        "SELECT 1 FROM invitation WHERE guest = ? AND host = ? AND party = ? AND expiration > ?", guestId,
        account.Id(), partyId, account.Now));
}

std::vector<Invitation> ListAndMarkInvitations(const Account& account, InvitationKind kind) {
    const int64_t isIntoParty = kind == InvitationKind::Party;  // 0 or 1, like the condition in SQL
    DeleteExpired(account);
    std::vector<Invitation> invitations;
    // The column `heard` says whether a client has got the invitation before.
    constexpr const char* sql =
        "SELECT tag, party, expiration, heard FROM invitation JOIN account ON id = host "
        "WHERE guest = ? AND (party <> '') = ? ORDER BY expiration, number";
    for (auto row = account.Store.Run(sql, account.Id(), isIntoParty); row; row.Next())
        invitations.push_back({.HostTag = row.Text(0),
            .PartyId = row.Text(1),
            .Expiration = row.Time(2),
            .IsNew = row.Int(3) == 0});
    account.Store.Run("UPDATE invitation SET heard = 1 WHERE guest = ? AND (party <> '') = ? AND heard = 0",
        account.Id(), isIntoParty);
    return invitations;
}

void DeleteFriendRequest(const Account& account, const std::string& hostId) {
    Delete(account, "DELETE FROM invitation WHERE guest = ? AND host = ? AND party = ''", hostId);
}

void DeletePartyInvitation(const Account& account, const std::string& partyId) {
    Delete(account, "DELETE FROM invitation WHERE guest = ? AND party = ? AND party <> ''", partyId);
}

}  // namespace Orvanta::Backend
