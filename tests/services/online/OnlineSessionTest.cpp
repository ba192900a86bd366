/*
 * Tests the client's long-lived connections to the backend, namely the session stream, the party's
 * stream and matchmaking, together with the syncs and notices they cause. Handlers script the
 * backend and change counters, while the test thread runs the game until those counters reach the
 * expected values. The current scene type is global and decides whether syncs and notices are held
 * back, so the tests set it before the events that depend on it. RecordedNotices takes the place
 * of the screens; it lives on a test's stack and is unplugged before it is destroyed.
 */
#include <atomic>
#include <cstdlib>
#include <thread>

#include "account/ClientWithTestBackend.h"
#include "assets/Assets.h"
#include "assets/OfferedContent.h"
#include "content/AssetManager.h"
#include "core/AtScopeExit.h"
#include "core/Files.h"
#include "data/regions/StageInfo.h"
#include "interfaces/Screens.h"
#include "online/GroupSessionManager.h"
#include "online/GroupStream.h"
#include "online/Matchmaking.h"
#include "online/OnlineSessionManager.h"
#include "scenes/GameSceneManager.h"
#include "scenes/SceneLoadingEvents.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

using grpc::Status;

class OnlineSession : public ClientWithTestBackend {};

TEST_F(OnlineSession, SyncsInTheLobbyAndReportsThePlayersStatus) {
    constexpr int failures = 6;  // the client must keep trying after this many in a row
    // The handlers count on the backend's side while the test thread reads, hence the atomics.
    std::atomic<int> streams = 0, lobbyPings = 0, racePings = 0, syncs = 0;
    // The first six streams are refused and the seventh stays open. It answers each ping with a
    // request to sync, in the lobby and in a race alike, so it is up to the client to ignore the
    // ones during a race.
    backend.On(Calls::Session::SessionStream, [&](auto&, auto& stream) {
        if (++streams <= failures) return Status(grpc::StatusCode::ABORTED, "try again");
        Frontend::SessionRequest ping;
        while (stream.Read(&ping)) {
            ++(ping.type() == Frontend::PING_IN_GAME ? racePings : lobbyPings);
            Frontend::SessionResponse notification;
            notification.set_type(Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
            stream.Write(notification);
        }
        return Status::OK;
    });
    // The gold equals the number of the call, so the client's gold tells which response it applied
    // last.
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(++syncs);
        return Status::OK;
    });
    SignIn();
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    OnlineSessionManager::Instance().ConnectSessionStream();
    // The second call must not open another stream; the count of streams at the end would reveal
    // it.
    OnlineSessionManager::Instance().ConnectSessionStream();
    RunUntil([&] { return lobbyPings == 1; });
    // The lobby ping has been answered with a request to sync, so a further sync must follow
    // without any call from the test.
    int previousSyncs = syncs;
    RunUntil([&] { return syncs > previousSyncs; });
    do {  // until no two calls overlap, because overlapping calls are followed by another one
        RunUntil([&] { return KnownAccount().Gold == syncs; });
        previousSyncs = syncs;
        // If three syncs were known and this call makes it four, the loop ends. If the count
        // reaches five, another sync was running as well, and the loop waits again.
        ResultOf(Client().Sync());
    } while (syncs > previousSyncs + 1);

    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    // The second ping comes 20 seconds after the first, so earlier responses have arrived by then.
    RunUntil([&] { return racePings == 2; });
    // The third race ping is only sent after the answers to the first two could take effect, so a
    // client that obeyed them would have raised the count by the end of the wait.
    const int syncsBeforeRace = syncs;
    RunUntil([&] { return racePings == 3; });
    EXPECT_EQ(streams, failures + 1);
    EXPECT_EQ(syncs, syncsBeforeRace) << "the account shouldn't be synced during a race";
    OnlineSessionManager::Instance().DisConnectSessionStream();
}

// Records notices instead of showing them. It never calls onClosed, so to the game a notice is
// never closed by the player.
struct RecordedNotices final : ScreenInterface {
    int Count = 0;
    std::string Last;
    void Announce(
        std::string_view message, std::function<void()> /*onClosed*/, bool /*replacesOthers*/) override {
        ++Count;
        Last = message;
    }
};

// Delivers a file as a single part along with its full size, whatever position was asked for. The
// string is taken by value so that the coroutine owns its text.
Task<ContentPart> WholeFile(std::string file) {
    co_return ContentPart{file, file.size()};
}

TEST_F(OnlineSession, AnnouncesNewContentOnceAfterTheRace) {
    std::atomic<int> streams = 0;
    backend.On(Calls::Session::SessionStream, [&](auto&, auto& stream) {
        Frontend::SessionRequest ping;
        // Streams one to three break at their first ping and the fourth stays open. The client
        // thus reconnects several times while new content is waiting, which must still lead to a
        // single notice.
        const bool isAborted = ++streams < 4;
        while (stream.Read(&ping))
            if (isAborted) return Status(grpc::StatusCode::ABORTED, "the connection is broken");
        return Status::OK;
    });
    // Offers a folder with one picture, so two offers differ only in the content of that file.
    const auto contentWith = [](const char* picture) {
        const std::string folder = FreshFolder();
        ReplaceFile(folder + "/pictures/owl.svg", picture);
        return OfferedContent({folder}).Files();
    };
    auto files = contentWith("<svg width='8' height='8'/>");
    // Captures the files by reference, so replacing them later changes what the same callback
    // delivers. The variable must outlive its use by the asset manager.
    const auto send = [&files](
                          const std::string& path, size_t /*begin*/) { return WholeFile(files.at(path)); };
    SignIn();
    RecordedNotices notices;
    Screens.Plug(notices);
    ResultOf(AssetManager::Instance().UseServerContent("here", send));
    // Nothing tells the client about the new picture; it has to find the difference itself after
    // reconnecting.
    files = contentWith("<svg width='9' height='9'/>");
    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    OnlineSessionManager::Instance().ConnectSessionStream();
    RunUntil([&] { return streams == 4; });
    EXPECT_EQ(notices.Count, 0) << "no notice should appear during a race";
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    RunUntil([&] { return notices.Count > 0; });
    // Ten more frames give a second notice the chance to appear before the count is checked.
    for (int frame = 0; frame < 10; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(notices.Count, 1);
    // Closing the stream ends the handler's read loop; the notices are detached afterwards, before
    // they are destroyed.
    OnlineSessionManager::Instance().DisConnectSessionStream();
    Screens.Unplug();
}

// When the game signs in, it already uses the server's content, and doesn't search the player's own any more.
TEST_F(OnlineSession, CanBeginWithACertificateFromThePlayersOwnContent) {
    // Only the player's folder has the certificate. The server's folder lacks it, so looking it up
    // after the switch would find nothing.
    const std::string ownContent = FreshFolder(), serverContent = FreshFolder();
    ReplaceFile(ownContent + "/certificates/club.pem", backend.Certificate());
    ReplaceFile(serverContent + "/pictures/owl.svg", "<svg width='8' height='8'/>");
    // The variable must be set before the folders are reloaded, or the certificate's folder
    // wouldn't be among them.
    setenv("ORVANTA_CONTENT", ownContent.c_str(), true);
    // Runs even if the test ends early, so that later tests don't inherit the folder.
    const AtScopeExit withoutOwnContent([] { unsetenv("ORVANTA_CONTENT"); });
    Assets().ReloadFolders();
    UseBackend(backend.Address(), "");
    auto regions = *DataManager::StageInfo;
    // The name has no extension: "certificates/club" stands for the file certificates/club.pem
    // written above.
    regions.Find("test")->FrontendCert = "certificates/club";
    DataManager::StageInfo.Replace(regions);

    const auto files = OfferedContent({serverContent}).Files();
    const auto send = [&files](
                          const std::string& path, size_t /*begin*/) { return WholeFile(files.at(path)); };
    // The switch comes before the sign-in on purpose, because the sign-in is what needs the
    // certificate.
    ResultOf(AssetManager::Instance().UseServerContent("here", send));
    ResultOf(AuthManager::Instance().AnonymousSignin());
    EXPECT_TRUE(AuthManager::Instance().IsSignedIn());
}

// Before that, the session reports that the account was linked on another device, and the next sign-in
// returns the linked address.
TEST_F(OnlineSession, AnnouncesADeletedAccountAfterTheRace) {
    std::atomic<int> signIns = 0;
    backend.On(Calls::Identity::SignIn, [&signIns](auto&, auto&, auto& response) {
        response.set_userid("kim");
        response.set_token("token of Kim");
        // The first sign-in is the one by SignIn() below. Only the second returns the address, so
        // a linked address proves that the client has signed in again.
        if (++signIns == 2) response.set_linkedemail("kim@example.org");
        return Status::OK;
    });
    // Waits for the first ping and then sends both notifications back to back, reusing one object.
    backend.On(Calls::Session::SessionStream, [](auto&, auto& stream) {
        Frontend::SessionRequest ping;
        stream.Read(&ping);
        Frontend::SessionResponse notification;
        notification.set_type(Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
        notification.set_message("sign_in");
        stream.Write(notification);
        notification.set_type(Frontend::SERVER_NOTIFICATION_LOG_OUT);
        notification.set_message("account_deleted");
        stream.Write(notification);
        // Keeps the stream open until the client leaves. If it ended here, the client would
        // reconnect and receive both notifications again.
        while (stream.Read(&ping)) {
        }
        return Status::OK;
    });
    SignIn();
    RecordedNotices notices;
    Screens.Plug(notices);
    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    OnlineSessionManager::Instance().ConnectSessionStream();
    // Asks for a valid token again and again, because the new sign-in can only happen after the
    // first notification has arrived.
    RunUntil([] {
        AuthManager::Instance().EnsureValidToken();
        return !AuthManager::Instance().LinkedEmail().empty();
    });
    // Half a second of frames lets the second notification arrive, so that the absence of a notice
    // means it was held back.
    for (int frame = 0; frame < 30; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(notices.Count, 0) << "no notice should appear during a race";
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    // The event is posted by hand, as no scene is loaded. The second one must not repeat the
    // notice.
    for (int scene = 0; scene < 2; ++scene) Post(SceneShownEvent{"Lobby", 0});
    EXPECT_EQ(notices.Count, 1);
    EXPECT_EQ(notices.Last, LocalizationManager::Get("account_deleted"));
    OnlineSessionManager::Instance().DisConnectSessionStream();
    Screens.Unplug();
}

// The account may have been deleted on another device, or another window may have signed in.
TEST_F(OnlineSession, AnnouncesThatTheDeviceOpensAnotherAccount) {
    SignIn();
    RecordedNotices notices;
    Screens.Plug(notices);
    // Replaced only after Kim has signed in, so the next sign-in is the first to return Lee.
    backend.On(Calls::Identity::SignIn, [](auto&, auto&, auto& response) {
        response.set_userid("lee");
        response.set_token("token of Lee");
        return Status::OK;
    });
    // Twenty minutes later the token has to be renewed, so the sync below signs in again and meets
    // the other account.
    Time().Advance(20 * 60);
    EXPECT_EQ(CodeOf(Client().Sync()), StatusCode::Unauthenticated)
        << "Lee's account shouldn't be shown as Kim's";
    EXPECT_EQ(notices.Count, 1);
    EXPECT_EQ(AuthManager::Instance().User(), "kim");
    Screens.Unplug();
}

TEST_F(OnlineSession, ReconnectsToItsParty) {
    std::atomic<int> streams = 0;
    std::atomic<bool> shouldAbort = false;
    backend.On(Calls::Group::GroupStream, [&](auto&, auto& stream) {
        ++streams;
        Frontend::GroupStreamObject message;
        while (stream.Read(&message)) {
            // exchange() clears the flag as it reads it, so exactly one message breaks the stream
            // and the next stream works normally.
            if (shouldAbort.exchange(false))
                return Status(grpc::StatusCode::ABORTED, "the connection is broken");
            stream.Write(message);
        }
        return Status::OK;
    });
    SignIn();
    // Nothing listens at this address, so the party's stream can't connect at first. Kim is signed
    // in already and isn't affected.
    UseBackend("https://127.0.0.1:1", backend.Certificate());
    std::vector<Frontend::GroupNotificationType> received;
    Frontend::GroupStreamObject joinMessage;
    joinMessage.set_groupid("12345");
    // The join message only has a group, so the user must have been filled in by the stream.
    const auto onMessage = [&](const Frontend::GroupStreamObject& message) {
        EXPECT_EQ(message.uid(), "kim");
        received.push_back(message.type());
    };
    std::optional<GroupStream> party(
        std::in_place, joinMessage, GroupStream::Callbacks{.OnMessage = onMessage});
    // A request without a connection must fail at once and not wait for the next one.
    EXPECT_EQ(CodeOf(party->SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING)), StatusCode::Unavailable);
    UseBackend(backend.Address(), backend.Certificate());
    // The only message so far is the echo of the join message, which the stream sends by itself
    // once it is connected. The request that failed isn't repeated.
    RunUntil([&] { return received.size() == 1; });
    ResultOf(party->SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING));
    RunUntil([&] { return received.size() == 2; });
    EXPECT_EQ(received[1], Frontend::GROUP_NOTIFICATION_PLAYING);
    // The attempts at the unreachable address never got to the backend, so this is its first
    // stream.
    EXPECT_EQ(streams, 1);
    shouldAbort = true;
    party->SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING);  // lost with the connection
    RunUntil([&] { return received.size() == 3; });
    // A join message in third place also shows that GroupStream itself doesn't resend the lost
    // request.
    EXPECT_EQ(received[2], Frontend::GROUP_NOTIFICATION_JOIN)
        << "the other members should be notified that Kim is back";
    EXPECT_EQ(streams, 2);
    party.reset();
}

// The party's stream reconnects before the account is synced.
TEST_F(OnlineSession, AnnouncesThatAnotherDeviceHasChangedTheParty) {
    // groupId is the party that the backend reports after the change: none in the first case,
    // another one in the second.
    const struct {
        const char* groupId;
        LocalizationKey notice;
    } cases[] = {{"", LocalizationKey::DIALOG_KICKED_OUT_FROM_GROUP},
        {"2", LocalizationKey::ERROR_MSG_INVALID_JOIN_GROUP}};
    std::string groupId;
    backend.On(Calls::Sync::Sync, [&groupId](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(0);
        response.mutable_userstate()->set_currentgroupid(groupId);
        return Status::OK;
    });
    backend.On(Calls::Group::GroupStream, [](auto&, auto& stream) {
        Frontend::GroupStreamObject message;
        while (stream.Read(&message)) {
            // Tells the client to leave only the old party. Messages for party "2" get no answer,
            // so the second case doesn't go on to remove the new one.
            if (message.groupid() != "1") continue;
            message.set_type(Frontend::GROUP_NOTIFICATION_LEAVE);
            stream.Write(message);
        }
        return Status::OK;
    });
    SignIn();
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    for (const auto& c : cases) {
        RecordedNotices notices;
        Screens.Plug(notices);
        groupId = c.groupId;
        // Puts the client back into the old party before each case, since the previous one has
        // changed it.
        UserDataManager::Instance().UserData.CurrentGroupId = "1";
        GroupSessionManager::Instance().OpenGroup();
        RunUntil([&notices] { return notices.Count > 0; });
        EXPECT_EQ(notices.Last, LocalizationManager::Get(c.notice));
        EXPECT_EQ(UserDataManager::Instance().UserData.CurrentGroupId, c.groupId);
        Screens.Unplug();
    }
    GroupSessionManager::Instance().Forget();
}

// The device has changed to another network, so the connection is broken, but neither side has noticed yet.
TEST_F(OnlineSession, RepeatsALostCallToTheParty) {
    std::atomic<int> calls = 0;
    backend.On(Calls::Group::GroupStream, [&](auto&, auto& stream) {
        Frontend::GroupStreamObject message;
        while (stream.Read(&message)) {
            const bool isCall = message.type() == Frontend::GROUP_NOTIFICATION_PLAYING;
            // The first call is swallowed while the stream stays open, so the client gets neither
            // an answer nor an error and must repeat it by itself.
            if (isCall && ++calls == 1) continue;
            stream.Write(message);
            if (isCall) continue;
            // Any message other than a call, such as the join, also makes its sender the host,
            // which the test waits for before it starts the race.
            message.set_type(Frontend::GROUP_NOTIFICATION_HOST_CHANGE);
            message.set_hostuid(message.uid());
            stream.Write(message);
        }
        return Status::OK;
    });
    SignIn();
    GroupSessionManager& party = GroupSessionManager::Instance();
    UserDataManager::Instance().UserData.CurrentGroupId = "12345";
    party.OpenGroup();
    RunUntil([&] { return party.GroupInfo()->IsHost(); });
    // Finishes only once a call has been echoed, and the backend echoes the second one.
    ResultOf(party.StartRace({}));
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(party.GroupInfo()->IsPlaying(party.GroupInfo()->HostUid));
    party.Forget();
}

Frontend::MatchmakeResponse Match(const std::string& room, const std::string& map = "Harbour") {
    Frontend::MatchmakeResponse match;
    match.set_roomid(room);
    match.set_mapcreatorid("Orvanta");
    match.set_mapname(map);
    return match;
}
// It carries a room name on purpose: a client that took the check for a match would return "not
// yet" and fail the comparison with "room".
const Frontend::MatchmakeResponse latencyCheck = [] {
    Frontend::MatchmakeResponse check = Match("not yet");
    check.set_latencycheck(true);
    return check;
}();

TEST_F(OnlineSession, FindsAMatchOrReportsWhyThereIsNone) {
    // finalStatus ends the stream after the responses, and code is what the client should make of
    // it. In "after a while", the opening request and two answers to latency checks make 3
    // requests, and the match without a room makes 1 call of the callback before the room arrives.
    const struct {
        const char* what;
        std::vector<Frontend::MatchmakeResponse> responses;
        Status finalStatus;
        StatusCode code;
        int requests, matches;
    } cases[] = {
        {"open at once", {Match("room")}, Status::OK, StatusCode::OK, 1, 0},
        {"after a while", {latencyCheck, latencyCheck, Match(""), Match("room")}, Status::OK, StatusCode::OK,
            3, 1},
        {"a slow connection", {latencyCheck}, {grpc::StatusCode::FAILED_PRECONDITION, ""},
            StatusCode::FailedPrecondition, 2, 0},
        {"no other players", {}, Status::OK, StatusCode::NotFound, 1, 0},
        {"no map", {Match("room", "")}, Status::OK, StatusCode::NotFound, 1, 0},
    };
    std::atomic<int> requests = 0;
    backend.On(Calls::Matchmake::Matchmake, [](auto&, auto&) { return Status::OK; });
    SignIn();
    for (const auto& c : cases) {
        requests = 0;
        backend.On(Calls::Matchmake::Matchmake, [&](auto&, auto& stream) {
            Frontend::MatchmakeRequest request;
            // Read comes first, so the participant is only examined if a request has arrived. It
            // counts only if its user begins with "kim:".
            requests += stream.Read(&request) && request.participants(0).uid().starts_with("kim:");
            for (const Frontend::MatchmakeResponse& response : c.responses) {
                stream.Write(response);
                // Waits for the client's answer to the check; a closed stream adds nothing.
                if (response.latencycheck()) requests += stream.Read(&request);
            }
            return c.finalStatus;
        });
        int matches = 0;
        const auto room = MatchmakeInTask({}, [&] { ++matches; }, {});
        EXPECT_EQ(CodeOf(room), c.code) << c.what;
        // A failed search has no room to compare.
        if (!room.Failed()) {
            EXPECT_EQ(room.Result().RoomName, "room") << c.what;
        }
        EXPECT_EQ(matches, c.matches) << c.what;
        EXPECT_EQ(requests, c.requests) << c.what;
    }
}

}  // namespace
}  // namespace Orvanta
