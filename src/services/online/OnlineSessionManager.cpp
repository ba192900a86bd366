#include "online/OnlineSessionManager.h"

#include "account/FrontendServiceClient.h"
#include "backend/AccountSecret.h"
#include "content/AssetManager.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "online/GroupRunnerManager.h"
#include "online/StayConnected.h"
#include "ports/Screens.h"
#include "scenes/GameSceneManager.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

namespace {

// The last word of the backend to somebody who still races.
const PerPeer<std::optional<std::string>> farewell;

const StandingListener<SignOutNotice> hangUp([](const SignOutNotice&) {
    OnlineSessionManager::Instance().DisConnectSessionStream();
    farewell->reset();
});

using SessionLine = DuplexStream<Frontend::SessionRequest, Frontend::SessionResponse>;

Frontend::ClientNotificationType Occupation() {
    return GameSceneManager::IsGameScene() ? Frontend::PING_IN_GAME : Frontend::PING_ONLINE;
}

// Now and then, and when the player does something else. Who reads the line hears why it has ended.
Task<> Ping(SessionLine line, CancelToken cancel) try {
    constexpr double interval = 20;  // seconds
    for (;;) {
        Frontend::SessionRequest ping;
        ping.set_type(Occupation());
        ping.set_deviceid(DeviceId());
        const Task<> sent = line.Write(ping);
        co_await sent;
        const double next = Time().UnscaledNow() + interval;
        const auto isTime = [=, told = ping.type()] {
            return Occupation() != told || Time().UnscaledNow() >= next;
        };
        co_await Until(isTime, cancel);
    }
} catch (const RpcError&) {
}

// The backend has ended the session, or this machine opens another account by now. The reason may be the key of a text.
void LogOut(const std::string& reason) {
    const auto startOver = [] {
        AuthManager::Instance().SignOut();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    };
    Screens->Announce(
        LocalizationManager::Get(reason.empty() ? "kicked_by_server" : reason), startOver, true);
}

const StandingListener<OtherAccountNotice> startOver(
    [](const OtherAccountNotice&) { LogOut("account_is_another"); });

// The lobby couldn't say more than that it can't reach the account.
const StandingListener<SceneShownEvent> sayFarewell([](const SceneShownEvent&) {
    const bool isInLobby = GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
    if (isInLobby && *farewell) LogOut(*std::exchange(*farewell, {}));
});

// Who races isn't disturbed; on the way back to the lobby everything is heard anyway.
void Hear(const Frontend::SessionResponse& notice) {
    const bool isLinked = notice.message() == "sign_in";  // with an account elsewhere, from another device
    if (isLinked) AuthManager::Instance().OutdateToken();
    if (GameSceneManager::CurrentSceneType() != SceneType::LOBBY) {
        if (notice.type() == Frontend::SERVER_NOTIFICATION_LOG_OUT) *farewell = notice.message();
        return;
    }
    GroupRunnerManager& others = GroupRunnerManager::Instance();
    switch (notice.type()) {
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
        case Frontend::SERVER_NOTIFICATION_LOG_OUT:
            return LogOut(notice.message());
        default:
            return;
    }
}

// What others have wanted of the player while there was no line. If the backend hangs, this call finds out.
Task<> CatchUp() {
    const Task<> account = FrontendServiceClient::Instance().Sync();
    try {
        co_await account;
    } catch (const RpcError&) {
        co_return;  // the new line breaks as well, and then comes the next try
    }
    if (GameSceneManager::CurrentSceneType() != SceneType::LOBBY) co_return;
    GroupRunnerManager& others = GroupRunnerManager::Instance();
    others.AsyncPresence();
    others.AsyncInvitesData(true);
    others.AsyncRequestsData(true);
}

// Its owner may have started it anew with other content. Who still has the old one would be thrown out of each race.
Task<> GetNewContent(CancelToken line) {
    co_await Until([] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; }, line);
    const Task<bool> hasChanged = AssetManager::Instance().HasChanged();
    co_await All(hasChanged, line);
    if (!hasChanged.Result() || GameSceneManager::CurrentSceneType() != SceneType::LOBBY) co_return;
    const auto getIt = [] { GameSceneManager::SetGameScene(SceneType::TITLE); };
    Screens->Announce(LocalizationManager::Get("content_is_new"), getIt, true);
}

Task<> Connect(CancelToken open, bool isFirst) {
    const Task<SessionLine> opening = FrontendServiceClient::Instance().Open(Calls::Session::SessionStream);
    SessionLine line = co_await opening;
    const CancelSource thisLine;  // with this body
    Ping(line, thisLine.Token());
    if (!isFirst) {
        CatchUp();
        GetNewContent(thisLine.Token());
    }
    for (;;) {
        const auto read = line.Read(open);
        const std::optional<Frontend::SessionResponse> notice = co_await read;
        if (!notice) co_return;
        Hear(*notice);
    }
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
