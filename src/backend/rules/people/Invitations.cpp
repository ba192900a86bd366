#include "rules/people/Invitations.h"

#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

void DeleteExpired(const Account& account) {
    account.Store.Run("DELETE FROM invitation WHERE expiration <= ?", account.Now.time_since_epoch().count());
}

// Runs a DELETE statement. Throws a Refusal if that deletes nothing.
void Delete(const Account& account, std::string_view sql, const std::string& key) {
    DeleteExpired(account);
    const int64_t changes = account.Store.Changes();
    account.Store.Run(sql, account.Id(), key);
    if (account.Store.Changes() == changes)
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such invitation any more");
}

}  // namespace

void Invite(const Account& account, const std::string& guest, const std::string& party,
    std::chrono::seconds lifetime) {
    constexpr int64_t maxOpen = 50;  // of each kind
    DeleteExpired(account);
    // Counted per kind, so that friend requests from strangers can't block invitations from friends.
    const std::pair<const char*, const std::string&> openInvitations[] = {
        {"SELECT count(*) FROM invitation WHERE guest = ? AND (party = '') = ?", guest},
        {"SELECT count(*) FROM invitation WHERE host = ? AND (party = '') = ?", account.Id()},
    };
    if (!HasInvited(account, guest, party))
        for (const auto& [count, player] : openInvitations)
            if (account.Store.Run(count, player, int64_t(party.empty())).Int(0) >= maxOpen)
                throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
                    "one of the players has too many open invitations");
    account.Store.Run(
        "INSERT OR REPLACE INTO invitation (guest, host, party, expiration) VALUES (?, ?, ?, ?)", guest,
        account.Id(), party, (account.Now + lifetime).time_since_epoch().count());
}

bool HasInvited(const Account& account, const std::string& guest, const std::string& party) {
    return bool(account.Store.Run(
        "SELECT 1 FROM invitation WHERE guest = ? AND host = ? AND party = ? AND expiration > ?", guest,
        account.Id(), party, account.Now.time_since_epoch().count()));
}

std::vector<Invitation> ReadInvitations(const Account& account, InvitationKind kind) {
    const int64_t isIntoParty = kind == InvitationKind::Party;
    DeleteExpired(account);
    std::vector<Invitation> invitations;
    constexpr const char* sql =
        "SELECT tag, party, expiration, heard FROM invitation JOIN account ON id = host "
        "WHERE guest = ? AND (party <> '') = ? ORDER BY expiration, number";
    for (auto row = account.Store.Run(sql, account.Id(), isIntoParty); row; row.Next())
        invitations.push_back(
            {row.Text(0), row.Text(1), Moment(std::chrono::seconds(row.Int(2))), row.Int(3) == 0});
    account.Store.Run("UPDATE invitation SET heard = 1 WHERE guest = ? AND (party <> '') = ? AND heard = 0",
        account.Id(), isIntoParty);
    return invitations;
}

void DeleteFriendRequest(const Account& account, const std::string& host) {
    Delete(account, "DELETE FROM invitation WHERE guest = ? AND host = ? AND party = ''", host);
}

void DeletePartyInvitation(const Account& account, const std::string& party) {
    Delete(account, "DELETE FROM invitation WHERE guest = ? AND party = ? AND party <> ''", party);
}

}  // namespace Orvanta::Backend
