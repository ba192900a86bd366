#include "rules/Players.h"

#include "server/Database.h"

namespace Orvanta::Backend {

std::vector<Commons::UserState> AllPlayers(const Account& account) {
    std::vector<Commons::UserState> players;
    for (auto row = account.Store.Run("SELECT state FROM account ORDER BY number"); row; row.Next())
        players.emplace_back().ParseFromString(row.Text(0));
    return players;
}

void DeletePlayer(const Account& account) {
    account.Store.Run("DELETE FROM party WHERE id = ?", account.State.currentgroupid());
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
             "DELETE FROM account WHERE id = ?",
         })
        account.Store.Run(sql, account.Id());
    account.Store.DeleteCopy();
}

}  // namespace Orvanta::Backend
