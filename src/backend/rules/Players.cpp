#include "rules/Players.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include <utility>

#include "core/Files.h"
#include "core/Text.h"
#include "rules/Names.h"
#include "rules/Standings.h"
#include "rules/maps/MapMarks.h"
#include "rules/maps/UserMaps.h"
#include "rules/people/Friends.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "store/BackendFolder.h"
#include "store/Database.h"

namespace Orvanta::Backend {

// Serialises equal states to equal bytes, so that SavePlayerIfChanged can compare them. By default, Protocol
// Buffers don't guarantee that.
static std::string SerializedState(const Commons::UserState& state) {
    std::string text;
    google::protobuf::io::StringOutputStream stream(&text);
    google::protobuf::io::CodedOutputStream coded(&stream);
    coded.SetSerializationDeterministic(true);
    state.SerializeToCodedStream(&coded);
    coded.Trim();
    return text;
}

Commons::UserState StateOf(const Account& account, const std::string& playerId) {
    if (playerId == account.Id()) return account.State;
    Commons::UserState state;
    state.ParseFromString(account.Store.Run("SELECT state FROM account WHERE id = ?", playerId).Text(0));
    return state;
}

bool SavePlayerIfChanged(Database& store, const Commons::UserState& player, std::string& storedState) {
    std::string newState = SerializedState(player);
    if (newState == storedState) return false;
    const std::string& id = player.userdata().userid();
    const std::string& tag = player.userdata().runnertag();
    const auto row = store.Run("SELECT tag FROM account WHERE id = ?", id);
    const bool isAccountDeleted = !row;
    if (isAccountDeleted) return false;
    const std::string oldTag = row.Text(0);
    if (oldTag != tag) {
        RemoveIndexedName(store, NameKind::Player, id, oldTag);
        IndexName(store, NameKind::Player, id, tag);
    }
    store.Run("UPDATE account SET tag = ?, state = ? WHERE id = ?", tag, Blob{newState}, id);
    UpdateStanding(store, player);
    storedState = std::move(newState);
    return true;
}

void SavePlayer(Database& store, const Commons::UserState& player) {
    std::string unknownState;  // empty, which no player's state is, so the player is saved
    SavePlayerIfChanged(store, player, unknownState);
}

void DeletePlayer(Account& account) {
    NotifyOtherDevices(account, Frontend::SERVER_NOTIFICATION_LOG_OUT, "account_deleted");
    LeaveParty(account);
    for (const std::string& friendId : FriendsOf(account))
        Notify(friendId, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
    for (const Commons::MapEntry& map : OwnMaps(account)) DeleteUserMap(account, map.mapname());
    RemoveAllMarks(account);
    DeleteStanding(account.Store, account.Id());
    RemoveIndexedName(account.Store, NameKind::Player, account.Id(), account.State.userdata().runnertag());
    // Sign-in tokens are left to expire, because there is no account any more that they could open.
    for (const char* sql : {
             "DELETE FROM record WHERE owner = ?",
             "DELETE FROM run WHERE owner = ?",
             "DELETE FROM purchase WHERE owner = ?",
             "DELETE FROM place WHERE owner = ?",   // the matches of the player
             "DELETE FROM answer WHERE owner = ?",  // stored responses
             "DELETE FROM friend WHERE owner = ?1 OR other = ?1",
             "DELETE FROM invitation WHERE guest = ?1 OR host = ?1",
             "DELETE FROM referral WHERE guest = ?1 OR host = ?1",
             "DELETE FROM machine WHERE owner = ?",  // the devices that can sign in
             "DELETE FROM link WHERE owner = ?",     // linked accounts of other services
             "DELETE FROM account WHERE id = ?",
         })
        account.Store.Run(sql, account.Id());
    // The folder "agreement" has the files that say which terms the player has agreed to.
    for (const char* folder : {"uploads", "agreement"})
        DeleteFolder(PathIn(Format("{0}/maps/{1}", *BackendFolder, folder), account.Id()));
    account.Store.RenewCopy();  // the old copy of the database still contains the account
}

}  // namespace Orvanta::Backend
