#include "online/OnlineSessionManager.h"

#include "account/FrontendServiceClient.h"
#include "connection/AccountSecret.h"
#include "content/AssetManager.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "online/GroupRunnerManager.h"
#include "online/StayConnected.h"
#include "scenes/GameSceneManager.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

namespace {

// The reason of a logout that arrived during a race or while a scene was loading. The next scene that isn't
// a race shows it.
const PerGame<std::optional<std::string>> logOutReason;

const StandingListener<SignOutEvent> disconnect([](const SignOutEvent&) {
    OnlineSessionManager::Instance().DisConnectSessionStream();
    logOutReason->reset();
});

using SessionStream = DuplexStream<Frontend::SessionRequest, Frontend::SessionResponse>;

Frontend::ClientNotificationType CurrentStatus() {
    return GameSceneManager::IsGameScene() ? Frontend::PING_IN_GAME : Frontend::PING_ONLINE;
}

// Reports what the player does, every 20 seconds and whenever it changes. Ignores errors: the reader of the
// stream gets them.
Task<> Ping(SessionStream stream, CancelToken cancel) try {
    constexpr double interval = 20;  // seconds
    for (;;) {
        Frontend::SessionRequest ping;
        ping.set_type(CurrentStatus());
        ping.set_deviceid(DeviceId());
        const Task<> sent = stream.Write(ping);
        co_await sent;
        const double next = Time().UnscaledNow() + interval;
        const auto isDue = [=, reported = ping.type()] {
            return CurrentStatus() != reported || Time().UnscaledNow() >= next;
        };
        co_await Until(isDue, cancel);
    }
} catch (const RpcError&) {
}

bool IsInRace() {
    const SceneType scene = GameSceneManager::CurrentSceneType();
    return scene == SceneType::LOADING || scene == SceneType::GAME_LOBBY || scene == SceneType::IN_GAME;
}

// Called when the backend has ended the session, or this device now signs in to another account. `reason` may
// be a localization key.
void LogOut(const std::string& reason) {
    // Reconnecting would sign in to a new account, and replace the message.
    OnlineSessionManager::Instance().DisConnectSessionStream();
    if (IsInRace()) {
        if (!*logOutReason) *logOutReason = reason;
        return;
    }
    const auto startOver = [] {
        AuthManager::Instance().SignOut();
        GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);  // ends the level editor's session
        GameSceneManager::SetGameScene(SceneType::TITLE);
    };
    Screens->Announce(
        LocalizationManager::Get(reason.empty() ? "kicked_by_server" : reason), startOver, true);
}

const StandingListener<OtherAccountEvent> startOver(
    [](const OtherAccountEvent&) { LogOut("account_is_another"); });

// Handles the postponed logout before the lobby fails with a less helpful error.
const StandingListener<SceneShownEvent> showLogOutReason([](const SceneShownEvent&) {
    if (!IsInRace() && *logOutReason) LogOut(*std::exchange(*logOutReason, {}));
});

// Outside the lobby most notifications are ignored: returning there fetches everything anyway.
void HandleNotification(const Frontend::SessionResponse& notification) {
    const bool isLinked = notification.message() == "sign_in";  // to an external account, on another device
    if (isLinked) AuthManager::Instance().OutdateToken();
    if (notification.type() == Frontend::SERVER_NOTIFICATION_LOG_OUT) return LogOut(notification.message());
    if (GameSceneManager::CurrentSceneType() != SceneType::LOBBY) return;
    GroupRunnerManager& others = GroupRunnerManager::Instance();
    switch (notification.type()) {
        case Frontend::SERVER_NOTIFICATION_FRIEND:
            others.AsyncRequestsData(true);
            return;
        case Frontend::SERVER_NOTIFICATION_GROUP:
            others.AsyncInvitesData(true);
            return;
        case Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE:
            others.AsyncRunnerData();
            return;
        case Frontend::SERVER_NOTIFICATION_FORCE_SYNC:
            FrontendServiceClient::Instance().Sync();
            return;
        default:
            return;
    }
}

// Fetches what was missed while disconnected. The call also detects a backend that accepts connections but
// hangs.
Task<> CatchUp() {
    const Task<> account = FrontendServiceClient::Instance().Sync();
    try {
        co_await account;
    } catch (const RpcError&) {
        co_return;  // the new stream fails too, and is retried
    }
    if (GameSceneManager::CurrentSceneType() != SceneType::LOBBY) co_return;
    GroupRunnerManager& others = GroupRunnerManager::Instance();
    others.AsyncPresence();
    others.AsyncInvitesData(true);
    others.AsyncRequestsData(true);
}

// The backend may have been restarted with other content. Clients with old content are rejected from races.
Task<> GetNewContent(CancelToken cancel) {
    co_await Until([] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; }, cancel);
    const Task<bool> hasChanged = AssetManager::Instance().HasChanged();
    co_await All(hasChanged, cancel);
    if (!hasChanged.Result() || GameSceneManager::CurrentSceneType() != SceneType::LOBBY) co_return;
    const auto getIt = [] { GameSceneManager::SetGameScene(SceneType::TITLE); };
    Screens->Announce(LocalizationManager::Get("content_is_new"), getIt, true);
}

Task<> Connect(CancelToken open, bool isFirst) try {
    const Task<SessionStream> opening = FrontendServiceClient::Instance().Open(Calls::Session::SessionStream);
    SessionStream stream = co_await opening;
    const CancelSource connection;  // cancels Ping and GetNewContent when this coroutine ends
    Ping(stream, connection.Token());
    if (!isFirst) {
        CatchUp();
        GetNewContent(connection.Token());
    }
    for (;;) {
        const auto read = stream.Read(open);
        const std::optional<Frontend::SessionResponse> notification = co_await read;
        if (!notification) co_return;
        HandleNotification(*notification);
    }
} catch (const RpcError& error) {
    if (open.IsCancelled()) co_return;
    // The account may have been deleted while this device was disconnected. The next attempt signs in again,
    // and so detects that.
    if (error.Code == StatusCode::Unauthenticated) AuthManager::Instance().OutdateToken();
    throw;
}

}  // namespace

void OnlineSessionManager::ConnectSessionStream() {
    if (!_connection.Done()) return;
    const auto connect = [isFirst = true](const CancelToken& open) mutable {
        return Connect(open, std::exchange(isFirst, false));
    };
    _connection = StayConnected(connect, _open.Token());
}

}  // namespace Orvanta
