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

// The reason for a postponed logout. During races and while a scene is loading, a logout is postponed until
// the next scene that isn't a race.
PerGameInstance<std::optional<std::string>> postponedLogOut;

const PermanentListener<SignOutEvent> disconnect([](const SignOutEvent&) {
    OnlineSessionManager::Instance().DisConnectSessionStream();
    postponedLogOut->reset();
});

using SessionStream = DuplexStream<Frontend::SessionRequest, Frontend::SessionResponse>;

Frontend::ClientNotificationType CurrentStatus() {
    return GameSceneManager::IsGameScene() ? Frontend::PING_IN_GAME : Frontend::PING_ONLINE;
}

// Reports the player's status every 20 seconds, and whenever it changes. Ignores errors, because the
// coroutine that reads from the stream handles them.
Task<> SendPings(SessionStream stream, CancelToken cancel) try {
    constexpr double interval = 20;  // seconds
    for (;;) {
        Frontend::SessionRequest ping;
        ping.set_type(CurrentStatus());
        ping.set_deviceid(DeviceId());
        const Task<> sent = stream.Write(ping);
        co_await sent;
        const double nextPingTime = Time().UnscaledNow() + interval;
        const auto isDue = [=, reportedStatus = ping.type()] {
            return CurrentStatus() != reportedStatus || Time().UnscaledNow() >= nextPingTime;
        };
        co_await Until(isDue, cancel);
    }
} catch (const RpcError&) {
}

bool IsInRaceOrLoading() {
    const SceneType scene = GameSceneManager::CurrentSceneType();
    return scene == SceneType::LOADING || scene == SceneType::GAME_LOBBY || scene == SceneType::IN_GAME;
}

// Ends the session of the level editor, if the editor is open. The caller must then open another scene.
// Otherwise, the lobby opens.
void CloseEditor() {
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
}

// Tells the player the reason, then signs out and opens the title. During races and while a scene is loading,
// the logout is postponed. Called when the backend has ended the session, or when this device now uses
// another account. `reason` may be a localization key.
void LogOut(const std::string& reason) {
    // Prevents the stream from reconnecting. If the account has been deleted, a reconnect would sign in to a
    // new account, and the player would read another message instead of the reason.
    OnlineSessionManager::Instance().DisConnectSessionStream();
    if (IsInRaceOrLoading()) {
        const bool isAlreadyPostponed = postponedLogOut->has_value();
        if (!isAlreadyPostponed) *postponedLogOut = reason;  // handlePostponedLogOut calls LogOut again later
        return;
    }
    const auto openTitle = [] {
        AuthManager::Instance().SignOut();
        CloseEditor();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    };
    Screens->Announce(LocalizationManager::Get(reason.empty() ? "kicked_by_server" : reason), openTitle,
        /*replacesOthers=*/true);
}

const PermanentListener<OtherAccountEvent> logOutOfOldAccount(
    [](const OtherAccountEvent&) { LogOut("account_is_another"); });

// Handles a postponed logout as soon as the next scene after the race is shown. So the player reads the
// reason for the logout, and not a less helpful error of the lobby.
const PermanentListener<SceneShownEvent> handlePostponedLogOut([](const SceneShownEvent&) {
    if (IsInRaceOrLoading() || !*postponedLogOut) return;
    const std::string reason = **postponedLogOut;
    postponedLogOut->reset();
    LogOut(reason);
});

void HandleNotification(const Frontend::SessionResponse& notification) {
    // The player may have linked the account on another device. With an outdated token, the next call first
    // signs in again, which updates LinkedEmail.
    const bool mayHaveNewLink = notification.message() == "sign_in";
    if (mayHaveNewLink) AuthManager::Instance().OutdateToken();
    if (notification.type() == Frontend::SERVER_NOTIFICATION_LOG_OUT) return LogOut(notification.message());
    // The other notifications say that the lobby must fetch something again. They are ignored elsewhere,
    // because the lobby fetches everything when it opens.
    if (GameSceneManager::CurrentSceneType() != SceneType::LOBBY) return;
    GroupRunnerManager& runners = GroupRunnerManager::Instance();
    switch (notification.type()) {
        case Frontend::SERVER_NOTIFICATION_FRIEND:
            runners.AsyncRequestsData(/*toastTrigger=*/true);  // the friend requests
            return;
        case Frontend::SERVER_NOTIFICATION_GROUP:
            runners.AsyncInvitesData(/*toastTrigger=*/true);  // the invitations to parties
            return;
        case Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE:
            runners.AsyncRunnerData();  // the friends and their statuses
            return;
        case Frontend::SERVER_NOTIFICATION_FORCE_SYNC:
            FrontendServiceClient::Instance().Sync();
            return;
        default:
            return;
    }
}

// Called after a reconnect, because the client has received no notifications while it was disconnected.
// Fetches the account. In the lobby, then also starts to fetch the statuses of the friends, the invitations
// and the friend requests.
Task<> FetchMissedChanges() {
    // The account is fetched first, and also outside of the lobby, because this call has a second purpose: if
    // the game's own backend doesn't respond to it, BackendLink restarts the backend.
    const Task<> accountSync = FrontendServiceClient::Instance().Sync();
    try {
        co_await accountSync;
    } catch (const RpcError&) {
        co_return;  // the changes are fetched after the next reconnect, or when the lobby opens again
    }
    if (GameSceneManager::CurrentSceneType() != SceneType::LOBBY) co_return;
    GroupRunnerManager& runners = GroupRunnerManager::Instance();
    runners.AsyncStatuses();
    runners.AsyncInvitesData(/*toastTrigger=*/true);
    runners.AsyncRequestsData(/*toastTrigger=*/true);
}

// If the backend has new content, sends the player back to the title, which downloads it. Clients with old
// content can't join races. Called after a reconnect, because the backend may have been restarted.
Task<> CheckForNewContent(CancelToken cancel) {
    const auto isInLobby = [] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; };
    co_await Until(isInLobby, cancel);
    const Task<bool> hasChanged = AssetManager::Instance().HasChanged();
    co_await Cancellable(hasChanged, cancel);
    if (!hasChanged.Result() || !isInLobby()) co_return;
    const auto openTitle = [] { GameSceneManager::SetGameScene(SceneType::TITLE); };
    Screens->Announce(LocalizationManager::Get("content_is_new"), openTitle, /*replacesOthers=*/true);
}

// Opens the stream, and handles its notifications until the backend ends it.
Task<> RunSession(CancelToken cancel, bool isReconnect) try {
    const Task<SessionStream> opening = FrontendServiceClient::Instance().Open(Calls::Session::SessionStream);
    SessionStream stream = co_await opening;
    const CancelSource connection;  // cancels SendPings and CheckForNewContent when this coroutine ends
    SendPings(stream, connection.Token());
    if (isReconnect) {
        FetchMissedChanges();
        CheckForNewContent(connection.Token());
    }
    for (;;) {
        const auto read = stream.Read(cancel);
        const std::optional<Frontend::SessionResponse> notification = co_await read;
        if (!notification) co_return;
        HandleNotification(*notification);
    }
} catch (const RpcError& error) {
    if (cancel.IsCancelled()) co_return;
    // The account may have been deleted while this device was disconnected. With an outdated token, the next
    // attempt to connect signs in again, which detects that.
    if (error.Code == StatusCode::Unauthenticated) AuthManager::Instance().OutdateToken();
    throw;
}

}  // namespace

void OnlineSessionManager::ConnectSessionStream() {
    if (!_connection.Done()) return;
    const auto runStream = [isReconnect = false](const CancelToken& cancel) mutable {
        return RunSession(cancel, std::exchange(isReconnect, true));
    };
    _connection = StayConnected(runStream, _connectionLifetime.Token());
}

}  // namespace Orvanta
