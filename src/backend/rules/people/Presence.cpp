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
    Frontend::ClientNotificationType Status{};
    Moment LastActive;  // the last ping, or the end of the stream
    std::string Device;
    bool HasEnded = false;  // kept for a while, since the client may reconnect
};
// By player id and stream id.
PerGameInstance<std::map<std::pair<std::string, std::string>, Session>> sessions;
// The serialised status that each player had when their friends were last notified, by player id. Players who
// were offline at that time have no entry.
PerGameInstance<std::map<std::string, std::string>> lastNotifiedStatuses;
// The device on which each account was changed last, by player id.
PerGameInstance<std::map<std::string, std::string>> devicesOfLastChange;

auto SessionsOf(const std::string& playerId) {
    const std::string nextPossibleId = playerId + '\0';  // in alphabetical order
    return std::ranges::subrange(
        sessions->lower_bound({playerId, ""}), sessions->lower_bound({nextPossibleId, ""}));
}

void DeleteExpiredSessions(Moment now) {
    constexpr std::chrono::seconds timeout{60};  // clients send a ping every 20 s
    static PerGameInstance<Moment> lastCall;
    if (*lastCall == now) return;  // at most once per second, since there may be thousands of sessions
    *lastCall = now;
    std::erase_if(*sessions, [&](const auto& session) { return now - session.second.LastActive >= timeout; });
}

}  // namespace

void SetPresence(const Account& account, Frontend::ClientNotificationType status, const std::string& device) {
    (*sessions)[{account.Id(), account.StreamId}] = {
        .Status = status, .LastActive = account.Now, .Device = device};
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
Frontend::OnlineStatus StatusOf(const Account& account, const std::string& playerId) {
    DeleteExpiredSessions(account.Now);
    Frontend::OnlineStatus status;
    for (const auto& [id, session] : SessionsOf(playerId))
        if (!session.HasEnded) status.set_status(std::max(status.status(), session.Status));
    status.set_roomid(account.Store.Run("SELECT party FROM member WHERE owner = ?", playerId).Text(0));
    if (status.status() == Frontend::PING_ONLINE && !status.roomid().empty())
        status.set_status(Frontend::PING_IN_GROUP);
    return status;
}

bool IsReachable(const Account& account, const std::string& playerId) {
    const bool isOnline = StatusOf(account, playerId).status() != Frontend::PING_OFFLINE;
    if (isOnline) return true;
    const OpenStreams& streams = *OpenStreams::OfBackend;
    // The session stream was interrupted, or the client has stopped sending pings on it. If this stream is
    // still open, the client hangs. If not, the player may be reachable on the stream of their party.
    const bool clientHangs = streams.Has(playerId, Calls::Session::SessionStream);
    return !clientHangs && streams.Has(playerId, Calls::Group::GroupStream);
}

void SetActiveDevice(const Account& account) {
    (*devicesOfLastChange)[account.Id()] = account.Device;
    NotifyOtherDevices(account, Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
}

bool IsOnOtherDevices(const Account& account) {
    return OpenStreams::OfBackend->HasOtherDevice(account.Id(), account.Device);
}

std::string ActiveDeviceOf(const std::string& playerId) {
    const auto lastChange = devicesOfLastChange->find(playerId);
    // Prefers open sessions, then the device on which the account was changed last, then the latest ping.
    const auto priorityOf = [&](const Session& session) {
        const bool isOpen = !session.HasEnded;
        const bool hasChangedAccountLast =
            lastChange != devicesOfLastChange->end() && session.Device == lastChange->second;
        return std::tuple(isOpen, hasChangedAccountLast, session.LastActive);
    };
    const Session* best = nullptr;
    for (const auto& [id, session] : SessionsOf(playerId))
        if (!best || priorityOf(session) > priorityOf(*best)) best = &session;
    return best ? best->Device : "";
}

bool HasLeftDevice(const Account& account, const std::string& playerId, const std::string& device) {
    constexpr std::chrono::seconds timeout{20};  // time to reconnect
    for (const auto& [id, session] : SessionsOf(playerId)) {
        const bool mayReconnect = account.Now - session.LastActive < timeout;
        if (session.Device == device && (!session.HasEnded || mayReconnect)) return false;
    }
    return true;
}

void NotifyFriends(const Account& account) {
    const Frontend::OnlineStatus status = StatusOf(account, account.Id());
    const bool isOnline = status.status() != Frontend::PING_OFFLINE;
    const auto previousStatus = lastNotifiedStatuses->find(account.Id());
    const bool wasOnline = previousStatus != lastNotifiedStatuses->end();  // offline players have no entry
    const std::string newStatus = status.SerializeAsString();
    const bool hasChanged = isOnline != wasOnline || (isOnline && newStatus != previousStatus->second);
    if (!hasChanged) return;
    if (isOnline) {
        (*lastNotifiedStatuses)[account.Id()] = newStatus;
    } else {
        lastNotifiedStatuses->erase(account.Id());
        devicesOfLastChange->erase(account.Id());  // an offline player has no active device
    }
    for (const std::string& friendId : FriendsOf(account))
        Notify(friendId, Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE);
}

static Frontend::SessionResponse MakeNotification(
    Frontend::ServerNotificationType type, const std::string& message) {
    Frontend::SessionResponse notification;
    notification.set_type(type);
    notification.set_message(message);
    return notification;
}

void Notify(const std::string& playerId, Frontend::ServerNotificationType type, const std::string& message) {
    OpenStreams::OfBackend->Send(playerId, Calls::Session::SessionStream, MakeNotification(type, message));
}

void NotifyOtherDevices(
    const Account& account, Frontend::ServerNotificationType type, const std::string& message) {
    const auto isOther = [&account](const std::string& device) { return device != account.Device; };
    OpenStreams::OfBackend->SendToDevices(
        isOther, account.Id(), Calls::Session::SessionStream, MakeNotification(type, message));
}

}  // namespace Orvanta::Backend
