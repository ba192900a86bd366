/*
 * Reads the state of a player and deletes a player with the rows that hang on the account.
 * Deletion goes from the outside in: first the party and the friends, who are found through rows
 * that still exist, then the rows themselves.
 */
#include "rules/Players.h"

#include "rules/people/Friends.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "server/Database.h"

namespace Orvanta::Backend {

Commons::UserState StateOf(const Account& account, const std::string& player) {
    // The caller's state in memory may be ahead of the stored one, so it isn't read from the
    // table.
    if (player == account.Id()) return account.State;
    Commons::UserState state;
    state.ParseFromString(account.Store.Run("SELECT state FROM account WHERE id = ?", player).Text(0));
    return state;
}

void DeletePlayer(Account& account) {
    LeaveParty(account);
    for (const std::string& each : FriendsOf(account))
        Notify(each, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
    // The order matters: the first three find the player's maps by a subquery, so the maps must go
    // after them. Each statement has a single placeholder, which lets one loop run them. "? IN
    // (owner, other)" takes a friendship from either side.
    for (const char* sql : {
             "DELETE FROM record WHERE board IN (SELECT id FROM map WHERE creator = ?)",
             "DELETE FROM attempts WHERE board IN (SELECT id FROM map WHERE creator = ?)",
             "DELETE FROM mark WHERE map IN (SELECT id FROM map WHERE creator = ?)",
             "DELETE FROM map WHERE creator = ?",
             "DELETE FROM record WHERE owner = ?",
             "DELETE FROM run WHERE owner = ?",
             "DELETE FROM mark WHERE owner = ?",
             "DELETE FROM purchase WHERE owner = ?",
             "DELETE FROM place WHERE owner = ?",
             "DELETE FROM answer WHERE owner = ?",
             "DELETE FROM friend WHERE ? IN (owner, other)",
             "DELETE FROM invitation WHERE ? IN (guest, host)",
             "DELETE FROM referral WHERE ? IN (guest, host)",
             "DELETE FROM account WHERE id = ?",
         })
        account.Store.Run(sql, account.Id());
    account.Store.RenewCopy();
}

}  // namespace Orvanta::Backend
