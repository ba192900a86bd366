/*
 * Runs the client's session stream, party stream and matchmaking against a scripted backend and
 * checks how they recover from broken connections. Handlers count what the client sends, and the
 * test thread runs frames until the counts or the recorded messages are as expected. Changes that
 * arrive during a race must wait, so several tests switch the global scene type from race to lobby
 * and look for the effect only then. Notices replaces the screens while it is plugged in, and has
 * to be unplugged before its test or loop round ends.
 */
#include <atomic>
#include <thread>

#include "account/ScriptedAccount.h"
#include "assets/OfferedContent.h"
#include "content/AssetManager.h"
#include "core/Files.h"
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

class OnlineSession : public ScriptedAccount {};

TEST_F(OnlineSession, SyncsInTheLobbyAndReportsThePlayersStatus) {
    constexpr int failures = 6;  // in a row; the client must keep trying
    std::atomic<int> lines = 0, online = 0, racing = 0, news = 0;
    // Refuses six streams and keeps the seventh. There, each ping is answered with a request to
    // sync, even in a race, where the client must not follow it.
    backend.On(Calls::Session::SessionStream, [&](auto&, auto& stream) {
        if (++lines <= failures) return Status(grpc::StatusCode::ABORTED, "try again");
        Frontend::SessionRequest ping;
        while (stream.Read(&ping)) {
            // The conditional yields one of the two counters itself, so the increment applies to
            // the counter that matches the ping.
            ++(ping.type() == Frontend::PING_IN_GAME ? racing : online);
            Frontend::SessionResponse notice;
            notice.set_type(Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
            stream.Write(notice);
        }
        return Status::OK;
    });
    // Each response has a different amount of gold, namely the number of the call, which makes it
    // visible which one the client has taken over.
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& answer) {
        *answer.mutable_userstate() = Kim(++news);
        return Status::OK;
    });
    SignIn();
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    OnlineSessionManager::Instance().ConnectSessionStream();
    // Connecting twice must still give one stream. A second one would raise the count of lines
    // above 7.
    OnlineSessionManager::Instance().ConnectSessionStream();
    RunUntil([&] { return online == 1; });
    // The ping is answered with a request to sync, and the count must grow from that alone.
    int before = news;
    RunUntil([&] { return news > before; });
    do {  // until no two calls overlap, because overlapping calls are followed by another one
        RunUntil([&] { return Known().Gold == news; });
        before = news;
        // One call on its own raises the count by exactly one, for example from 3 to 4, and ends
        // the loop. A rise to 5 means that another call overlapped.
        ResultOf(Client().Sync());
    } while (news > before + 1);

    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    RunUntil([&] {
        return racing == 2;
    });  // the second ping comes 20 s after the first; earlier responses have arrived by then
    // The backend keeps asking for syncs with each race ping, so an unchanged count until the
    // third ping shows that the client ignores them.
    const int known = news;
    RunUntil([&] { return racing == 3; });
    EXPECT_EQ(lines, failures + 1);
    EXPECT_EQ(news, known) << "a race was disturbed";
    OnlineSessionManager::Instance().DisConnectSessionStream();
}

// Keeps the number of notices and the latest text. It ignores onClosed, so no notice is ever
// reported as closed.
struct Notices final : ScreenInterface {
    int Count = 0;
    std::string Last;
    void Announce(std::string_view message, std::function<void()> /*onClosed*/, bool /*forced*/) override {
        ++Count;
        Last = message;
    }
};

// Sends the complete file in one part with its size. Taking the string by value keeps the text
// alive while the coroutine runs.
Task<ContentPart> Whole(std::string file) {
    co_return ContentPart{file, file.size()};
}

TEST_F(OnlineSession, AnnouncesNewContentOnceAfterTheRace) {
    std::atomic<int> lines = 0;
    backend.On(Calls::Session::SessionStream, [&](auto&, auto& stream) {
        Frontend::SessionRequest ping;
        // The first three streams break at the first ping, and the fourth lasts. Every new
        // connection is another occasion to notice the new content, but only one notice may
        // result.
        const bool breaks = ++lines < 4;
        while (stream.Read(&ping))
            if (breaks) return Status(grpc::StatusCode::ABORTED, "a cable was pulled");
        return Status::OK;
    });
    const auto contentWith = [](const char* picture) {
        const std::string folder = FreshFolder();
        ReplaceFile(folder + "/pictures/owl.svg", picture);
        return OfferedContent({folder}).Files();
    };
    auto files = contentWith("<svg width='8' height='8'/>");
    // Reads the variable at the time of each call, so the assignment further down changes what
    // this callback sends.
    const auto send = [&files](const std::string& place, size_t /*begin*/) { return Whole(files.at(place)); };
    SignIn();
    Notices notices;
    Screens.Plug(notices);
    ResultOf(AssetManager::Instance().UseServerContent("here", send));
    // Same path, different picture: the client isn't notified and has to discover the change by
    // itself.
    files = contentWith("<svg width='9' height='9'/>");
    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    OnlineSessionManager::Instance().ConnectSessionStream();
    RunUntil([&] { return lines == 4; });
    EXPECT_EQ(notices.Count, 0) << "not during a race";
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    RunUntil([&] { return notices.Count > 0; });
    // A repeated notice would need some frames to appear, so the count is only checked after ten
    // more.
    for (int frame = 0; frame < 10; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(notices.Count, 1);
    OnlineSessionManager::Instance().DisConnectSessionStream();
    Screens.Unplug();
}

// The session also reports that the account was linked on another device. The next sign-in returns the linked
// address.
TEST_F(OnlineSession, AnnouncesADeletedAccountAfterTheRace) {
    std::atomic<int> signIns = 0;
    backend.On(Calls::Identity::SignIn, [&signIns](auto&, auto&, auto& answer) {
        answer.set_userid("kim");
        answer.set_token("token of Kim");
        // SignIn() below causes the first sign-in. The address comes with the second, which makes
        // the repeated sign-in visible to the test.
        if (++signIns == 2) answer.set_linkedemail("kim@example.org");
        return Status::OK;
    });
    backend.On(Calls::Session::SessionStream, [](auto&, auto& stream) {
        Frontend::SessionRequest ping;
        // The first ping shows that the client is listening; both notifications then follow
        // without a pause.
        stream.Read(&ping);
        Frontend::SessionResponse notice;
        notice.set_type(Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
        notice.set_message("sign_in");
        stream.Write(notice);
        notice.set_type(Frontend::SERVER_NOTIFICATION_LOG_OUT);
        notice.set_message("account_deleted");
        stream.Write(notice);
        // Stays until the client disconnects, because a stream that ended would be opened again
        // and would repeat the notifications.
        while (stream.Read(&ping)) {
        }
        return Status::OK;
    });
    SignIn();
    Notices notices;
    Screens.Plug(notices);
    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    OnlineSessionManager::Instance().ConnectSessionStream();
    // The condition itself asks for a valid token each time, and becomes true once the client has
    // signed in for the second time.
    RunUntil([] {
        AuthManager::Instance().EnsureValidToken();
        return !AuthManager::Instance().LinkedEmail().empty();
    });
    // Thirty frames are half a second, enough for the log-out to arrive after the sign-in that was
    // sent just before it.
    for (int frame = 0; frame < 30; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(notices.Count, 0) << "during a race";
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    // Stands for two visits to the lobby. The first must bring the notice and the second must not
    // bring it again.
    for (int scene = 0; scene < 2; ++scene) Post(SceneShownEvent{"Lobby", 0});
    EXPECT_EQ(notices.Count, 1);
    EXPECT_EQ(notices.Last, LocalizationManager::Get("account_deleted"));
    OnlineSessionManager::Instance().DisConnectSessionStream();
    Screens.Unplug();
}

// The account may have been deleted on another device, or another window may have signed in.
TEST_F(OnlineSession, AnnouncesThatTheDeviceOpensAnotherAccount) {
    SignIn();
    Notices notices;
    Screens.Plug(notices);
    // Set after Kim's sign-in, so that the device opens Lee's account only when it signs in again.
    backend.On(Calls::Identity::SignIn, [](auto&, auto&, auto& answer) {
        answer.set_userid("lee");
        answer.set_token("token of Lee");
        return Status::OK;
    });
    // Makes the token old enough to be renewed, so the following sync starts with a new sign-in.
    Time().Advance(20 * 60);
    EXPECT_EQ(CodeOf(Client().Sync()), StatusCode::Unauthenticated) << "Lee's things are shown as Kim's";
    EXPECT_EQ(notices.Count, 1);
    // The client must refuse the other account and not switch to it silently.
    EXPECT_EQ(AuthManager::Instance().User(), "kim");
    Screens.Unplug();
}

TEST_F(OnlineSession, ReconnectsToItsParty) {
    std::atomic<int> lines = 0;
    std::atomic<bool> breaks = false;
    backend.On(Calls::Group::GroupStream, [&](auto&, auto& stream) {
        ++lines;
        Frontend::GroupStreamObject message;
        while (stream.Read(&message)) {
            // Reading and clearing the flag in one step breaks one stream only; the message that
            // triggers it is lost and gets no echo.
            if (breaks.exchange(false)) return Status(grpc::StatusCode::ABORTED, "a cable was pulled");
            stream.Write(message);
        }
        return Status::OK;
    });
    SignIn();
    // No server listens here, so the stream begins without a connection, although Kim has already
    // signed in.
    UseBackend("https://127.0.0.1:1", backend.Certificate());
    std::vector<Frontend::GroupNotificationType> heard;
    Frontend::GroupStreamObject arrival;
    arrival.set_groupid("12345");
    // Only the group is set in the first message, so the stream has to add the user by itself.
    const auto onMessage = [&](const Frontend::GroupStreamObject& message) {
        EXPECT_EQ(message.uid(), "kim");
        heard.push_back(message.type());
    };
    std::optional<GroupStream> party(std::in_place, arrival, GroupStream::Callbacks{.OnMessage = onMessage});
    // Without a connection, the request is refused at once and isn't kept for later.
    EXPECT_EQ(CodeOf(party->SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING)), StatusCode::Unavailable);
    UseBackend(backend.Address(), backend.Certificate());
    // The first echo belongs to the join message, sent when the connection succeeds. If the
    // refused request had been kept, it would arrive as well and upset the order checked below.
    RunUntil([&] { return heard.size() == 1; });
    ResultOf(party->SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING));
    RunUntil([&] { return heard.size() == 2; });
    EXPECT_EQ(heard[1], Frontend::GROUP_NOTIFICATION_PLAYING);
    // Only the attempt with the right address reached the backend.
    EXPECT_EQ(lines, 1);
    breaks = true;
    party->SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING);  // lost with the connection
    // The messages heard are now the join, the request that got through, and the join of the
    // second stream. The lost request isn't among them.
    RunUntil([&] { return heard.size() == 3; });
    EXPECT_EQ(heard[2], Frontend::GROUP_NOTIFICATION_JOIN) << "the others hear who is back";
    EXPECT_EQ(lines, 2);
    party.reset();
}

// The party's stream reconnects before the account is synced.
TEST_F(OnlineSession, AnnouncesThatAnotherDeviceHasChangedTheParty) {
    // In the first case the account has no party any more, and in the second it is in party "2".
    // Each has its own notice.
    const struct {
        const char* now;
        LocalizationKey reads;
    } cases[] = {{"", LocalizationKey::DIALOG_KICKED_OUT_FROM_GROUP},
        {"2", LocalizationKey::ERROR_MSG_INVALID_JOIN_GROUP}};
    std::string now;
    backend.On(Calls::Sync::Sync, [&now](auto&, auto&, auto& answer) {
        *answer.mutable_userstate() = Kim(0);
        answer.mutable_userstate()->set_currentgroupid(now);
        return Status::OK;
    });
    backend.On(Calls::Group::GroupStream, [](auto&, auto& stream) {
        Frontend::GroupStreamObject message;
        while (stream.Read(&message)) {
            // Answers only messages for the old party, always with a request to leave. Without
            // this condition, the new party "2" would be left as well.
            if (message.groupid() != "1") continue;
            message.set_type(Frontend::GROUP_NOTIFICATION_LEAVE);
            stream.Write(message);
        }
        return Status::OK;
    });
    SignIn();
    GameSceneManager::SetCurrentSceneType(SceneType::LOBBY);
    for (const auto& c : cases) {
        Notices notices;
        Screens.Plug(notices);
        now = c.now;
        // Each case starts from the old party, because the previous case ended with another one.
        UserDataManager::Instance().UserData.CurrentGroupId = "1";
        GroupSessionManager::Instance().OpenGroup();
        RunUntil([&notices] { return notices.Count > 0; });
        EXPECT_EQ(notices.Last, LocalizationManager::Get(c.reads));
        // Besides showing the notice, the client must take over the party that the backend
        // reports.
        EXPECT_EQ(UserDataManager::Instance().UserData.CurrentGroupId, c.now);
        // The next round has its own Notices object, so this one must be detached before it is
        // destroyed.
        Screens.Unplug();
    }
    GroupSessionManager::Instance().Forget();
}

// The machine has changed to another network, so the connection is broken, but neither side has noticed yet.
TEST_F(OnlineSession, RepeatsALostCallToTheParty) {
    std::atomic<int> calls = 0;
    backend.On(Calls::Group::GroupStream, [&](auto&, auto& stream) {
        Frontend::GroupStreamObject message;
        while (stream.Read(&message)) {
            const bool isCall = message.type() == Frontend::GROUP_NOTIFICATION_PLAYING;
            // Drops the first call without closing the stream, so the client can't learn of the
            // loss from an error. Later calls are echoed.
            if (isCall && ++calls == 1) continue;
            stream.Write(message);
            if (isCall) continue;
            // Follows the echo of messages that aren't calls. The join therefore makes Kim the
            // host, as the wait below requires.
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
    // The first call gets no answer, so this can only finish after the client has repeated it. The
    // count of 2 also rules out needless repetitions.
    ResultOf(party.CallToPlay({}));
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
// The room name would be wrong as a result, so a client that mistakes a check for a match fails
// the test.
const Frontend::MatchmakeResponse latencyCheck = [] {
    Frontend::MatchmakeResponse check = Match("not yet");
    check.set_latencycheck(true);
    return check;
}();

TEST_F(OnlineSession, FindsAMatchOrReportsWhyThereIsNone) {
    // questions counts the opening request and the replies to latency checks, and reserved counts
    // the calls of the callback. A slow line has 1 + 1 = 2 questions and no match. In "after a
    // while", Match("") adds the only callback, because its room isn't known yet.
    const struct {
        const char* what;
        std::vector<Frontend::MatchmakeResponse> answers;
        Status end;
        StatusCode code;
        int questions, reserved;
    } cases[] = {
        {"open at once", {Match("room")}, Status::OK, StatusCode::OK, 1, 0},
        {"after a while", {latencyCheck, latencyCheck, Match(""), Match("room")}, Status::OK, StatusCode::OK,
            3, 1},
        {"a slow line", {latencyCheck}, {grpc::StatusCode::FAILED_PRECONDITION, ""},
            StatusCode::FailedPrecondition, 2, 0},
        {"nobody there", {}, Status::OK, StatusCode::NotFound, 1, 0},
        {"no map", {Match("room", "")}, Status::OK, StatusCode::NotFound, 1, 0},
    };
    std::atomic<int> questions = 0;
    backend.On(Calls::Matchmake::Matchmake, [](auto&, auto&) { return Status::OK; });
    SignIn();
    for (const auto& c : cases) {
        questions = 0;
        backend.On(Calls::Matchmake::Matchmake, [&](auto&, auto& stream) {
            Frontend::MatchmakeRequest request;
            // The opening request counts only if its first participant's user begins with "kim:".
            // The participant isn't read if no request has come.
            questions += stream.Read(&request) && request.participants(0).uid().starts_with("kim:");
            for (const Frontend::MatchmakeResponse& answer : c.answers) {
                stream.Write(answer);
                // The stream goes on only after the client has replied to the check or has closed
                // its side, which adds 0.
                if (answer.latencycheck()) questions += stream.Read(&request);
            }
            return c.end;
        });
        int reserved = 0;
        const auto room = MatchmakeInTask({}, [&] { ++reserved; }, {});
        EXPECT_EQ(CodeOf(room), c.code) << c.what;
        // The room's name exists only if the search has succeeded; the other cases are covered by
        // the code above.
        if (!room.Failed()) {
            EXPECT_EQ(room.Result().RoomName, "room") << c.what;
        }
        EXPECT_EQ(reserved, c.reserved) << c.what;
        EXPECT_EQ(questions, c.questions) << c.what;
    }
}

}  // namespace
}  // namespace Orvanta
