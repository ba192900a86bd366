/*
 * Moves players in and out of parties. Membership stands in a table, and the account's state has a
 * copy of the party's id. Joining and leaving change both before they tell friends, since the
 * status that friends get is read from the table. Others can change the table too, so ApplyOthers
 * takes the copy from it anew.
 */
#include "rules/people/Parties.h"

#include "rules/people/Friends.h"
#include "rules/people/Presence.h"
#include "server/Database.h"

namespace Orvanta::Backend {

std::vector<std::string> MembersOf(const Account& account, const std::string& party) {
    std::vector<std::string> members;
    for (auto row = account.Store.Run("SELECT owner FROM member WHERE party = ? ORDER BY number", party); row;
         row.Next())
        members.push_back(row.Text(0));
    return members;
}

void JoinParty(Account& account, const std::string& party) {
    if (account.State.currentgroupid() == party) return;
    // Both refusals come before the old party is left, so a player who is refused stays where they
    // were. With three members a fourth gets in, a fifth doesn't.
    if (!account.Store.Run("SELECT 1 FROM party WHERE id = ?", party))
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such party any more");
    if (MembersOf(account, party).size() >= LargestParty)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the party is full");
    LeaveParty(account);
    account.Store.Run("INSERT INTO member (party, owner) VALUES (?, ?)", party, account.Id());
    account.State.set_currentgroupid(party);
    TellFriends(account);
}

void LeaveParty(Account& account) {
    // A copy, since the id is still needed after the state is cleared.
    const std::string party = account.State.currentgroupid();
    if (party.empty()) return;
    account.Store.Run("DELETE FROM member WHERE owner = ?", account.Id());
    account.State.clear_currentgroupid();
    // Checked after the player's own row is gone. Invitations go with the party, as nobody could
    // follow them any more.
    if (MembersOf(account, party).empty()) {
        account.Store.Run("DELETE FROM party WHERE id = ?", party);
        account.Store.Run("DELETE FROM invitation WHERE party = ?", party);
    }
    TellFriends(account);
}

void ApplyOthers(Account& account) {
    account.State.set_currentgroupid(
        account.Store.Run("SELECT party FROM member WHERE owner = ?", account.Id()).Text(0));
    ListFriends(account);
}

}  // namespace Orvanta::Backend
