#include "rules/people/Presence.h"

#include <map>
#include <ranges>
#include <tuple>
#include <utility>

#include "calls/Group.h"
#include "calls/Session.h"
#include "rules/people/Friends.h"
#include "store/Database.h"
#include "store/OpenStreams.h"

namespace Orvanta::Backend {

namespace {

struct Session {
    Frontend::ClientNotificationType Doing{};
    Moment LastActive;  // the last ping, or the end of the stream
    std::string Device;
    bool HasEnded = false;  // kept for a while, since the client may reconnect
};
const PerGame<std::map<std::pair<std::string, std::string>, Session>> sessions;  // by player and stream
const PerGame<std::map<std::string, std::string>> lastNotified;   // the status that friends know, by player
const PerGame<std::map<std::string, std::string>> activeDevices;  // by player

auto SessionsOf(const std::string& player) {
    return std::ranges::subrange(
        sessions->lower_bound({player, ""}), sessions->lower_bound({player + '\0', ""}));
}

void DeleteExpiredSessions(Moment now) {
    constexpr std::chrono::seconds timeout{60};  // clients send a ping every 20 s
    static const PerGame<Moment> last;
    if (*last == now) return;  // at most once per second, since there may be thousands of sessions
    *last = now;
    std::erase_if(*sessions, [&](const auto& session) { return now - session.second.LastActive >= timeout; });
}

}  // namespace

void SetPresence(const Account& account, Frontend::ClientNotificationType doing, const std::string& device) {
    (*sessions)[{account.Id(), account.StreamId}] = {doing, account.Now, device};
    NotifyFriends(account);
}

void EndPresence(const Account& account) {
    const auto session = sessions->find({account.Id(), account.StreamId});
    if (session != sessions->end()) {
        session->second.HasEnded = true;
        session->second.LastActive = account.Now;
    }
    NotifyFriends(account);
}

// Combines the status of all the player's sessions: racing on one counts more than being online on another.
Frontend::OnlineStatus StatusOf(const Account& account, const std::string& player) {
    DeleteExpiredSessions(account.Now);
    Frontend::OnlineStatus status;
    for (const auto& [id, session] : SessionsOf(player))
        if (!session.HasEnded) status.set_status(std::max(status.status(), session.Doing));
    status.set_roomid(account.Store.Run("SELECT party FROM member WHERE owner = ?", player).Text(0));
    if (status.status() == Frontend::PING_ONLINE && !status.roomid().empty())
        status.set_status(Frontend::PING_IN_GROUP);
    return status;
}

bool IsReachable(const Account& account, const std::string& player) {
    if (StatusOf(account, player).status() != Frontend::PING_OFFLINE) return true;
    const OpenStreams& open = *OpenStreams::OfBackend;
    const bool hangs = open.Has(player, Calls::Session::SessionStream);  // open, but without recent pings
    return open.Has(player, Calls::Group::GroupStream) && !hangs;
}

void SetActiveDevice(const Account& account) {
    (*activeDevices)[account.Id()] = account.Device;
    NotifyOtherDevices(account, Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
}

bool IsOnOtherDevices(const Account& account) {
    return OpenStreams::OfBackend->HasOtherDevice(account.Id(), account.Device);
}

std::string ActiveDeviceOf(const std::string& player) {
    const auto active = activeDevices->find(player);
    const auto rank = [&](const Session& session) {
        const bool isActive = active != activeDevices->end() && session.Device == active->second;
        return std::tuple(!session.HasEnded, isActive, session.LastActive);
    };
    const Session* best = nullptr;
    for (const auto& [id, session] : SessionsOf(player))
        if (!best || rank(session) > rank(*best)) best = &session;
    return best ? best->Device : "";
}

bool HasLeftDevice(const Account& account, const std::string& player, const std::string& device) {
    constexpr std::chrono::seconds timeout{20};  // time to reconnect
    return std::ranges::none_of(SessionsOf(player), [&](const auto& each) {
        const Session& session = each.second;
        return session.Device == device && (!session.HasEnded || account.Now - session.LastActive < timeout);
    });
}

void NotifyFriends(const Account& account) {
    const Frontend::OnlineStatus status = StatusOf(account, account.Id());
    const bool isOnline = status.status() != Frontend::PING_OFFLINE;
    const std::string newStatus = isOnline ? status.SerializeAsString() : std::string();
    const auto previous = lastNotified->find(account.Id());
    if (newStatus == (previous == lastNotified->end() ? std::string() : previous->second)) return;
    if (isOnline)
        (*lastNotified)[account.Id()] = newStatus;
    else {
        lastNotified->erase(account.Id());
        activeDevices->erase(account.Id());
    }
    for (const std::string& each : FriendsOf(account))
        Notify(each, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}

void Notify(const std::string& player, Frontend::ServerNotificationType what, const std::string& message) {
    Frontend::SessionResponse notice;
    notice.set_type(what);
    notice.set_message(message);
    OpenStreams::OfBackend->Send(player, Calls::Session::SessionStream, notice);
}

void NotifyOtherDevices(
    const Account& account, Frontend::ServerNotificationType what, const std::string& message) {
    Frontend::SessionResponse notice;
    notice.set_type(what);
    notice.set_message(message);
    OpenStreams::OfBackend->SendToDevices([&](const std::string& device) { return device != account.Device; },
        account.Id(), Calls::Session::SessionStream, notice);
}

}  // namespace Orvanta::Backend
