/*
 * Stores each friendship as two rows in the table `friend`, one per direction, so looking up
 * `owner` is enough to find a player's friends. Befriending and unfriending change both rows, then
 * rebuild the tag list in the state of `account`. The other player's list stays as it was until
 * UpdateTagsOfFriends runs for them.
 */
#include "rules/people/Friends.h"

#include "rules/people/Invitations.h"
#include "store/Database.h"

namespace Orvanta::Backend {

std::string FindPlayer(const Account& account, const std::string& runnerTag) {
    const auto found = account.Store.Run("SELECT id FROM account WHERE tag = ?", runnerTag);
    if (!found) throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no player with this tag");
    return found.Text(0);
}

std::vector<std::string> FriendsOf(const Account& account) {
    std::vector<std::string> friendIds;
    for (auto row = account.Store.Run("SELECT other FROM friend WHERE owner = ?", account.Id()); row;
         row.Next())
        friendIds.push_back(row.Text(0));
    return friendIds;
}

bool AreFriends(const Account& account, const std::string& otherId) {
    return bool(
        account.Store.Run("SELECT 1 FROM friend WHERE owner = ? AND other = ?", account.Id(), otherId));
}

void Befriend(Account& account, const std::string& otherId) {
    constexpr int64_t maxFriends = 100;
    // Both players need room, because each gets a row. A player with 99 friends can gain one more;
    // with 100, this throws before anything is written.
    for (const std::string& playerId : {account.Id(), otherId})
        if (account.Store.Run("SELECT count(*) FROM friend WHERE owner = ?", playerId).Int(0) >= maxFriends)
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "one of the players has too many friends");
    // Swapping ?1 and ?2 writes both directions with the same date.
    account.Store.Run(
        "INSERT OR IGNORE INTO friend VALUES (?1, ?2, ?3), (?2, ?1, ?3)", account.Id(), otherId, account.Now);
    // Both players may have sent each other a friend request, which is an invitation with `NoParty`. The one
    // that `account` has accepted was deleted before this call. This deletes the one that `account` has sent.
    account.Store.Run(
        "DELETE FROM invitation WHERE guest = ? AND host = ? AND party = ?", otherId, account.Id(), NoParty);
    UpdateTagsOfFriends(account);
}

void EndFriendship(Account& account, const std::string& otherId) {
    // If the two aren't friends, this deletes nothing and throws no Refusal.
    account.Store.Run("DELETE FROM friend WHERE (owner = ?1 AND other = ?2) OR (owner = ?2 AND other = ?1)",
        account.Id(), otherId);
    UpdateTagsOfFriends(account);
}

void UpdateTagsOfFriends(Account& account) {
    // Rebuilds the whole list from the database, so callers must change the rows first. The oldest
    // friendship comes first, and the account number decides between equal dates.
    auto& tags = *account.State.mutable_userdata()->mutable_friendrunnertags();
    tags.Clear();
    constexpr const char* sql =
        "SELECT tag FROM friend JOIN account ON id = other WHERE owner = ? ORDER BY date, account.number";
    for (auto row = account.Store.Run(sql, account.Id()); row; row.Next()) *tags.Add() = row.Text(0);
}

}  // namespace Orvanta::Backend
