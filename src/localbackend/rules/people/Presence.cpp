/*
 * Knows from memory which lines each player has open, what they do on them and on which device.
 * SetPresence and EndPresence update a line and then call TellFriends, which works out the status
 * from all lines of the player and notifies friends only if it differs from what they were last
 * told. Lines that fall silent are dropped when a status is asked for. Other methods choose a
 * device from the same lines, or send notices on session lines.
 */
#include "rules/people/Presence.h"

#include <map>
#include <ranges>
#include <tuple>
#include <utility>

#include "calls/Group.h"
#include "calls/Session.h"
#include "rules/people/Friends.h"
#include "store/Database.h"
#include "store/OpenLines.h"

namespace Orvanta::Backend {

namespace {

struct Line {
    Frontend::ClientNotificationType Doing{};
    // For a line that has ended, the time when it did.
    Moment Heard;
    std::string Device;
    bool HasEnded = false;  // kept for a while: the game may come back at once
};
const PerPeer<std::map<std::pair<std::string, std::string>, Line>> lines;  // by player and line
// Without an entry, friends take the player to be offline.
const PerPeer<std::map<std::string, std::string>> lastSeen;                // of each player, by their friends
const PerPeer<std::map<std::string, std::string>> used;                    // the device of each player

auto LinesOf(const std::string& player) {
    // The id with a zero byte added is the next possible string after the id, so the range has the
    // lines of this player and no others: kim doesn't take in kim2.
    return std::ranges::subrange(lines->lower_bound({player, ""}), lines->lower_bound({player + '\0', ""}));
}

void ForgetSilent(Moment now) {
    constexpr std::chrono::seconds silence{60};  // games tell every 20 s, unless they are frozen or cut off
    static const PerPeer<Moment> last;
    // Sweeps once for each moment, however many statuses are asked for in it.
    if (std::exchange(*last, now) == now) return;  // there may be thousands
    std::erase_if(*lines, [&](const auto& line) { return now - line.second.Heard >= silence; });
}

}  // namespace

// Replaces the whole line, so one that had ended is alive again.
void SetPresence(const Account& account, Frontend::ClientNotificationType doing, const std::string& device) {
    (*lines)[{account.Id(), account.Line}] = {doing, account.Now, device};
    TellFriends(account);
}

void EndPresence(const Account& account) {
    const auto line = lines->find({account.Id(), account.Line});
    if (line != lines->end()) {
        // The line isn't erased, since DeviceOf and HasLeftDevice still look at it. It goes 60
        // seconds after its end, at the next sweep.
        line->second.HasEnded = true;
        line->second.Heard = account.Now;
    }
    TellFriends(account);
}

// A player may have several windows. Who races in one of them can't be disturbed in another.
Frontend::OnlineStatus StatusOf(const Account& account, const std::string& player) {
    ForgetSilent(account.Now);
    Frontend::OnlineStatus status;
    // The highest value of the enum wins, so its order matters: a window in a game outweighs one
    // in the lobby.
    for (const auto& [id, line] : LinesOf(player))
        if (!line.HasEnded) status.set_status(std::max(status.status(), line.Doing));
    status.set_roomid(account.Store.Run("SELECT party FROM member WHERE owner = ?", player).Text(0));
    // Only plain online becomes in a group. Who is in a game keeps that status, and the party's id
    // is set in either case.
    if (status.status() == Frontend::PING_ONLINE && !status.roomid().empty())
        status.set_status(Frontend::PING_IN_GROUP);
    return status;
}

bool IsThere(const Account& account, const std::string& player) {
    if (StatusOf(account, player).status() != Frontend::PING_OFFLINE) return true;
    const OpenLines& open = *OpenLines::OfBackend;
    // An open session line without a living presence means that the game has stopped talking. A
    // group line counts as being there only when no such session line is open beside it.
    const bool hangs = open.Has(player, Calls::Session::SessionStream);  // and has long said nothing on it
    return open.Has(player, Calls::Group::GroupStream) && !hangs;
}

void UseDevice(const Account& account) {
    (*used)[account.Id()] = account.Device;
    NotifyElsewhere(account, Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
}

bool IsElsewhereToo(const Account& account) {
    return OpenLines::OfBackend->HasOtherDevice(account.Id(), account.Device);
}

std::string DeviceOf(const std::string& player) {
    const auto known = used->find(player);
    const auto rank = [&](const Line& line) {
        const bool isUsed = known != used->end() && line.Device == known->second;
        // Compared from left to right: a living line beats one that has ended, then the device
        // used last beats others, then the line heard last wins. A phone that is alive is chosen
        // over a PC that has gone, even if the PC was used last.
        return std::tuple(!line.HasEnded, isUsed, line.Heard);
    };
    const Line* best = nullptr;
    for (const auto& [id, line] : LinesOf(player))
        if (!best || rank(line) > rank(*best)) best = &line;
    return best ? best->Device : "";
}

bool HasLeftDevice(const Account& account, const std::string& player, const std::string& device) {
    constexpr std::chrono::seconds patience{20};  // a line that was cut comes back
    // A device without lines has left. One whose line ended 19 seconds ago hasn't, after 20 it
    // has. Silent lines aren't swept here, so they count as present until a status is asked for.
    return std::ranges::none_of(LinesOf(player), [&](const auto& each) {
        const Line& line = each.second;
        return line.Device == device && (!line.HasEnded || account.Now - line.Heard < patience);
    });
}

void TellFriends(const Account& account) {
    const Frontend::OnlineStatus status = StatusOf(account, account.Id());
    const bool isThere = status.status() != Frontend::PING_OFFLINE;
    // Offline is the empty string, the same as having no entry, so going from offline to offline
    // tells nobody. The serialized status includes the party, so a change of party is told too.
    const std::string seen = isThere ? status.SerializeAsString() : std::string();
    const auto before = lastSeen->find(account.Id());
    if (seen == (before == lastSeen->end() ? std::string() : before->second)) return;
    if (isThere)
        (*lastSeen)[account.Id()] = seen;
    else {
        // Once offline, the player's choice of device is forgotten as well, and DeviceOf goes by
        // the lines alone.
        lastSeen->erase(account.Id());
        used->erase(account.Id());
    }
    for (const std::string& each : FriendsOf(account))
        Notify(each, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}

void Notify(const std::string& player, Frontend::ServerNotificationType what, const std::string& message) {
    Frontend::SessionResponse notice;
    notice.set_type(what);
    notice.set_message(message);
    OpenLines::OfBackend->Tell(player, Calls::Session::SessionStream, notice);
}

void NotifyElsewhere(
    const Account& account, Frontend::ServerNotificationType what, const std::string& message) {
    Frontend::SessionResponse notice;
    notice.set_type(what);
    notice.set_message(message);
    // The device that makes the call is left out, as it knows already what it did.
    OpenLines::OfBackend->TellWhere([&](const std::string& device) { return device != account.Device; },
        account.Id(), Calls::Session::SessionStream, notice);
}

}  // namespace Orvanta::Backend
