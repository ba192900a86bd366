#include "rules/people/Invitations.h"

#include "core/Text.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

// Returns the condition in SQL that is true for invitations of this kind.
const char* SqlConditionFor(InvitationKind kind) {
    return kind == InvitationKind::Party ? "party <> ''" : "party = ''";
}

void DeleteExpired(const Account& account) {
    account.Store.Run("DELETE FROM invitation WHERE expiration <= ?", account.Now);
}

// Runs a DELETE statement with two parameters: the player's id, and the id of the host or party. Throws a
// Refusal if that deletes nothing.
void DeleteExisting(const Account& account, std::string_view sql, const std::string& hostOrPartyId) {
    DeleteExpired(account);
    const bool existed = account.Store.Change(sql, account.Id(), hostOrPartyId);
    if (!existed) throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such invitation any more");
}

// Throws a Refusal if one of the players has too many open invitations. Friend requests and invitations into
// parties are counted separately, so that requests from strangers can't block invitations from friends.
void RequireFewOpenInvitations(
    const Account& account, const std::string& guestId, const std::string& partyId) {
    constexpr int64_t maxOpen = 50;
    const InvitationKind kind = partyId == NoParty ? InvitationKind::Friend : InvitationKind::Party;
    const char* const kindCondition = SqlConditionFor(kind);
    const auto received = account.Store.Run(
        Format("SELECT count(*) FROM invitation WHERE guest = ? AND {0}", kindCondition), guestId);
    const auto sent = account.Store.Run(
        Format("SELECT count(*) FROM invitation WHERE host = ? AND {0}", kindCondition), account.Id());
    if (received.Int(0) >= maxOpen || sent.Int(0) >= maxOpen)
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "one of the players has too many open invitations");
}

}  // namespace

void Invite(const Account& account, const std::string& guestId, const std::string& partyId,
    std::chrono::seconds lifetime) {
    DeleteExpired(account);
    if (!HasInvited(account, guestId, partyId)) RequireFewOpenInvitations(account, guestId, partyId);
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
    DeleteExpired(account);
    std::vector<Invitation> invitations;
    // The column `heard` says whether an earlier call has already returned the invitation.
    const std::string sql = Format(
        "SELECT tag, party, expiration, heard FROM invitation JOIN account ON id = host "
        "WHERE guest = ? AND {0} ORDER BY expiration, account.number",
        SqlConditionFor(kind));
    for (auto row = account.Store.Run(sql, account.Id()); row; row.Next())
        invitations.push_back({.HostTag = row.Text(0),
            .PartyId = row.Text(1),
            .Expiration = row.Time(2),
            .IsNew = row.Int(3) == 0});
    account.Store.Run(Format("UPDATE invitation SET heard = 1 WHERE guest = ? AND {0} AND heard = 0",
                          SqlConditionFor(kind)),
        account.Id());
    return invitations;
}

void DeleteFriendRequest(const Account& account, const std::string& hostId) {
    DeleteExisting(account, "DELETE FROM invitation WHERE guest = ? AND host = ? AND party = ''", hostId);
}

void DeletePartyInvitation(const Account& account, const std::string& partyId) {
    DeleteExisting(account, "DELETE FROM invitation WHERE guest = ? AND party = ? AND party <> ''", partyId);
}

}  // namespace Orvanta::Backend
