/*
 * Keeps invitations as rows of guest, host and party, where an empty party means a request to be
 * friends. Rows that have lapsed are deleted when somebody invites, hears or answers, not by a
 * timer. HasInvited deletes nothing and checks the time itself.
 */
#include "rules/people/Invitations.h"

#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

void ForgetLapsed(const Account& account) {
    account.Store.Run("DELETE FROM invitation WHERE expiration <= ?", account.Now.time_since_epoch().count());
}

// Runs what deletes some.
void End(const Account& account, std::string_view sql, const std::string& whose) {
    // Lapsed ones go first, so answering one of them is refused. It must also happen before the
    // changes are counted, or their deletion would pass for the answer's.
    ForgetLapsed(account);
    const int64_t before = account.Store.Changes();
    account.Store.Run(sql, account.Id(), whose);
    if (account.Store.Changes() == before)
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such invitation any more");
}

}  // namespace

void Invite(const Account& account, const std::string& guest, const std::string& party,
    std::chrono::seconds patience) {
    constexpr int64_t most = 50;  // of each kind
    ForgetLapsed(account);
    // Strangers who want to be friends don't keep friends from inviting into a party.
    const std::pair<const char*, const std::string&> waiting[] = {
        {"SELECT count(*) FROM invitation WHERE guest = ? AND (party = '') = ?", guest},
        {"SELECT count(*) FROM invitation WHERE host = ? AND (party = '') = ?", account.Id()},
    };
    // Inviting again replaces a row and adds none, so the limit doesn't apply. Otherwise the
    // guest's waiting invitations and the host's are both counted: with 49 there is room for one
    // more, with 50 there isn't.
    if (!HasInvited(account, guest, party))
        for (const auto& [count, player] : waiting)
            if (account.Store.Run(count, player, int64_t(party.empty())).Int(0) >= most)
                throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "too many invitations wait already");
    // The replaced row gets a new expiration. The column heard isn't named, so it falls back to
    // its default instead of keeping what the old row had.
    account.Store.Run(
        "INSERT OR REPLACE INTO invitation (guest, host, party, expiration) VALUES (?, ?, ?, ?)", guest,
        account.Id(), party, (account.Now + patience).time_since_epoch().count());
}

bool HasInvited(const Account& account, const std::string& guest, const std::string& party) {
    return bool(account.Store.Run(
        "SELECT 1 FROM invitation WHERE guest = ? AND host = ? AND party = ? AND expiration > ?", guest,
        account.Id(), party, account.Now.time_since_epoch().count()));
}

std::vector<Invitation> HearInvitations(const Account& account, bool intoParty) {
    ForgetLapsed(account);
    std::vector<Invitation> invitations;
    // The join gives the host's present tag, and leaves out invitations whose host has no account
    // any more.
    constexpr const char* sql =
        "SELECT tag, party, expiration, heard FROM invitation JOIN account ON id = host "
        "WHERE guest = ? AND (party <> '') = ? ORDER BY expiration, number";
    for (auto row = account.Store.Run(sql, account.Id(), int64_t(intoParty)); row; row.Next())
        invitations.push_back(
            {row.Text(0), row.Text(1), Moment(std::chrono::seconds(row.Int(2))), row.Int(3) == 0});
    // Comes after the rows are read, so that this call still reports them as new and the next one
    // doesn't. The other kind stays unheard.
    account.Store.Run("UPDATE invitation SET heard = 1 WHERE guest = ? AND (party <> '') = ? AND heard = 0",
        account.Id(), int64_t(intoParty));
    return invitations;
}

void EndRequest(const Account& account, const std::string& host) {
    End(account, "DELETE FROM invitation WHERE guest = ? AND host = ? AND party = ''", host);
}

// Ends the invitations into this party from whichever member they came. The last condition keeps
// an empty party from matching requests to be friends.
void EndPartyInvitation(const Account& account, const std::string& party) {
    End(account, "DELETE FROM invitation WHERE guest = ? AND party = ? AND party <> ''", party);
}

}  // namespace Orvanta::Backend
