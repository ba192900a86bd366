/*
 * Runs real backend servers and lets clients talk to them over encrypted gRPC streams, to check
 * how streams open, stay alive, end and deliver messages. A typical test starts a server in a
 * fresh folder, signs in a TestPlayer, opens a stream with the player's token and then writes and
 * reads on it. Reads are started without waiting: ResultOf and CodeOf give their outcome, while
 * Done tells whether one has finished. To show that nothing was sent, tests leave a read pending,
 * make another call that gets a response, and then expect the read to be unfinished.
 */
#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>
#include <grpcpp/support/channel_arguments.h>
#include <gtest/gtest.h>

#include <memory>
#include <thread>

#include "RunScores.h"
#include "TestPlayer.h"
#include "calls/Friend.h"
#include "calls/Group.h"
#include "calls/Map.h"
#include "calls/Matchmake.h"
#include "calls/Reward.h"
#include "calls/Session.h"
#include "calls/UserData.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "definition/session.grpc.pb.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;

class BackendStreams : public testing::Test {
protected:
    GameInstance instance;
    // Declared after the instance because members are constructed in this order and destroyed in
    // reverse, so the scope never outlives the instance it refers to.
    GameInstance::Scope scope{instance};

    BackendStreams() { Time().Drive({}); }

    static auto OpenSession(const GrpcChannel& channel, const std::string& token) {
        return channel.Open(Calls::Session::SessionStream, {{"token", token}});
    }
};

// A channel like the game's, but with keep-alive pings every second.
GrpcChannel FrequentlyPingingChannel(const BackendServer& backend) {
    grpc::ChannelArguments arguments;
    arguments.SetInt(GRPC_ARG_KEEPALIVE_TIME_MS, 1000);
    // Without this, gRPC sends pings only while a call is active on the connection.
    arguments.SetInt(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
    // Zero lifts the limit on pings without data in between. Otherwise the client would soon stop
    // pinging on an idle stream, and the server would have nothing to object to.
    arguments.SetInt(GRPC_ARG_HTTP2_MAX_PINGS_WITHOUT_DATA, 0);
    return GrpcChannel(grpc::CreateCustomChannel(backend.Address().substr(strlen("https://")),
        grpc::SslCredentials({.pem_root_certs = backend.Certificate()}), arguments));
}

// gRPC servers close a connection after the third keep-alive ping that comes too early.
TEST_F(BackendStreams, StayOpenDespiteFrequentKeepAlivePings) {
    // The client pings every 1000 ms. That is slower than the 500 ms this server allows, but much
    // too early for the 300 s of the other one.
    const BackendServer patient({.Folder = FreshFolder(), .PingInterval = 500ms});
    const BackendServer impatient({.Folder = FreshFolder(), .PingInterval = 300s});
    auto lasting = OpenSession(FrequentlyPingingChannel(patient), TestPlayer(patient).Token);
    auto disconnected = OpenSession(FrequentlyPingingChannel(impatient), TestPlayer(impatient).Token);
    // Both reads are started before waiting. The end of the impatient server's stream then serves
    // as the clock: by that time, the patient server has been pinged at the same pace.
    const auto message = lasting.Read(), end = disconnected.Read();
    RunUntil([&] { return end.Done(); });
    EXPECT_EQ(CodeOf(end), StatusCode::Unavailable);
    EXPECT_FALSE(message.Done());
    // A pending read alone could also mean a dead connection, so a write confirms that the stream
    // still works.
    EXPECT_EQ(CodeOf(lasting.Write({})), StatusCode::OK);
}

// Clients reconnect after an error, but not after OK.
TEST_F(BackendStreams, EndAsUnavailableWithTheBackend) {
    // Held by a pointer so that the test can shut the server down while the client's stream is
    // still open.
    auto backend = std::make_unique<BackendServer>(BackendServer::Settings{.Folder = FreshFolder()});
    const TestPlayer kim(*backend);
    auto stream = OpenSession(kim.Channel(), kim.Token);
    EXPECT_EQ(CodeOf(stream.Write({})), StatusCode::OK);
    kim.State();  // the stream was opened on the same connection, so it has arrived before this response
    backend.reset();
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::Unavailable);
}

TEST_F(BackendStreams, NeedAValidToken) {
    const BackendServer backend({.Folder = FreshFolder()});
    // Opening a stream doesn't report a refusal by itself; the status arrives with the first read.
    // The temporary player lives until the end of the whole expression, so its channel remains
    // usable for the read.
    EXPECT_EQ(
        CodeOf(OpenSession(TestPlayer(backend).Channel(), "made up").Read()), StatusCode::Unauthenticated);
}

TEST_F(BackendStreams, ReportThatNoMatchIsAvailable) {
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer kim(backend);
    auto match = kim.Channel().Open(Calls::Matchmake::Matchmake, {{"token", kim.Token}});
    // The result of the write is ignored, because the status that matters is the one with which
    // the server ends the stream.
    match.Write({});
    EXPECT_EQ(CodeOf(match.Read()), StatusCode::NotFound);
    auto run = kim.Channel().Open(Calls::Matchmake::TimeAttack, {{"token", kim.Token}});
    run.Write({});
    EXPECT_EQ(CodeOf(run.Read()), StatusCode::NotFound);
}

// The server may have to send a message while it still reads a large one. The next message must not overwrite
// the one that is being read.
TEST_F(BackendStreams, ReadOneMessageAfterTheOther) {
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer kim(backend);
    Frontend::SessionRequest ping;
    ping.set_type(Frontend::PING_ONLINE);
    // The padding is an unknown field with number 100, so the message remains valid and keeps its
    // type while growing to about 200 kB.
    ping.GetReflection()->MutableUnknownFields(&ping)->AddLengthDelimited(100)->assign(200'000, 'x');
    std::vector<std::jthread> players;
    for (int i = 0; i < 4; ++i)
        players.emplace_back([&] {
            // Each thread uses gRPC's blocking API with a stub of its own. All four streams carry
            // Kim's token, so the server handles 4 * 400 large messages, about 320 MB, for a
            // single account.
            Frontend::Session::Stub stub(grpc::CreateChannel(backend.Address().substr(strlen("https://")),
                grpc::SslCredentials({.pem_root_certs = backend.Certificate()})));
            grpc::ClientContext context;
            context.AddMetadata("token", kim.Token);
            const auto stream = stub.SessionStream(&context);
            for (int times = 0; times < 400; ++times) EXPECT_TRUE(stream->Write(ping));
            // The client never says that it is done writing, so without cancelling, Finish could
            // wait forever for the server to end the stream.
            context.TryCancel();
            stream->Finish();
        });
    // Destroying a jthread joins it, so all streams are finished before the server is asked
    // whether it still answers correctly.
    players.clear();
    EXPECT_EQ(kim.State().userdata().userid(), kim.Id);
}

// Clients that exceed their quota are served more slowly, also behind a proxy.
TEST_F(BackendStreams, AreThrottledPerAddressBehindAProxy) {
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer kim(backend);
    // The header names the client's address as a proxy would pass it on; the connection itself
    // comes from the local machine.
    auto stream =
        kim.Channel().Open(Calls::Group::GroupStream, {{"token", kim.Token}, {"x-real-ip", "203.0.113.7"}});
    Frontend::GroupStreamObject largeMessage;
    largeMessage.GetReflection()
        ->MutableUnknownFields(&largeMessage)
        ->AddLengthDelimited(100)
        ->assign(200'000, 'x');
    constexpr int messageCount = 80;
    const auto start = std::chrono::steady_clock::now();
    // All messages are written before the first response is read, so the server gets them as fast
    // as the connection allows.
    for (int i = 0; i < messageCount; ++i) stream.Write(largeMessage);
    // Kim hasn't joined a party, so the server answers each message with LEAVE. Reading all 80
    // responses ensures that the measured time covers the handling of every message.
    for (int i = 0; i < messageCount; ++i)
        EXPECT_EQ(ResultOf(stream.Read()).value().type(), Frontend::GROUP_NOTIFICATION_LEAVE);
    // 80 messages of 200 kB are 16 MB. Taking more than 800 ms means that the server handled less
    // than 20 MB per second on average.
    EXPECT_GT(std::chrono::steady_clock::now() - start, 800ms);
}

// The game takes the role of the host only after the backend has sent it who is the host.
TEST_F(BackendStreams, SendAPartyItsMembersHostAndMap) {
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer kim(backend);
    Frontend::CreateGroupRequest party;
    party.set_roomid("12345");
    EXPECT_EQ(CodeOf(kim.Call(Calls::Group::CreateGroup, party)), StatusCode::OK);
    // Creating the same party again is refused, and the check below shows that Kim is still in it.
    EXPECT_EQ(CodeOf(kim.Call(Calls::Group::CreateGroup, party)), StatusCode::AlreadyExists);
    EXPECT_EQ(kim.State().currentgroupid(), "12345");

    const auto open = [&] { return kim.Channel().Open(Calls::Group::GroupStream, {{"token", kim.Token}}); };
    const auto write = [](auto& stream, Frontend::GroupNotificationType type, const char* map = "") {
        Frontend::GroupStreamObject message;
        message.set_type(type);
        message.set_mapid(map);
        stream.Write(message);
    };
    // Waits for the next message, so the calls below also fix the order in which messages must
    // arrive.
    const auto read = [](auto& stream) { return ResultOf(stream.Read()).value(); };
    {
        auto stream = open();
        write(stream, Frontend::GROUP_NOTIFICATION_JOIN);
        // Joining yields two messages: first the member with the selected runner, then the host.
        // No map has been chosen yet, so the third message is the answer to the map change.
        const auto member = read(stream);
        EXPECT_EQ(member.type(), Frontend::GROUP_NOTIFICATION_JOIN);
        EXPECT_EQ(member.uid(), kim.Id);
        EXPECT_EQ(member.hero().heroid(), "1");
        EXPECT_EQ(read(stream).hostuid(), kim.Id);
        write(stream, Frontend::GROUP_NOTIFICATION_MAP_CHANGE, "Orvanta-Harbour");
        EXPECT_EQ(read(stream).mapid(), "Orvanta-Harbour");
        write(stream, Frontend::GROUP_NOTIFICATION_PLAYING);
        // The sender gets its own message back too.
        EXPECT_EQ(read(stream).type(), Frontend::GROUP_NOTIFICATION_PLAYING);
    }
    // The block above has closed the first stream, but the party remains although Kim was its sole
    // member. Joining again therefore yields the member, the host and now also the map chosen
    // earlier.
    auto afterTheRace = open();
    write(afterTheRace, Frontend::GROUP_NOTIFICATION_JOIN);
    read(afterTheRace);
    read(afterTheRace);
    EXPECT_EQ(read(afterTheRace).mapid(), "Orvanta-Harbour");

    EXPECT_EQ(CodeOf(kim.Call(Calls::Group::LeaveGroup)), StatusCode::OK);
    EXPECT_EQ(kim.State().currentgroupid(), "");
    // The stream outlives the membership. Messages from someone who has left are answered with
    // LEAVE, which tells the client that it is no longer in the party.
    write(afterTheRace, Frontend::GROUP_NOTIFICATION_PLAYING);
    EXPECT_EQ(read(afterTheRace).type(), Frontend::GROUP_NOTIFICATION_LEAVE);
}

class FriendsOnStreams : public BackendStreams {
protected:
    // Must be declared before the players, who connect to it when they are constructed and have to
    // be gone before it is destroyed.
    const BackendServer backend{{.Folder = FreshFolder()}};
    const TestPlayer kim{backend, "Kim"}, lee{backend, "Lee"};

    template <class Stream>
    static void Ping(Stream& stream, Frontend::ClientNotificationType status) {
        Frontend::SessionRequest ping;
        ping.set_type(status);
        EXPECT_EQ(CodeOf(stream.Write(ping)), StatusCode::OK);
    }
    template <class Stream>
    static Frontend::ServerNotificationType NextNotification(Stream& stream) {
        // Takes exactly one message from the stream and waits for it, so a test has to call this
        // once for each notification it expects.
        return ResultOf(stream.Read()).value().type();
    }
    static std::string TagOf(const TestPlayer& player) { return player.State().userdata().runnertag(); }
    // Returns Kim's status as Lee sees it.
    std::string StatusSeenByLee() const {
        Frontend::ListOnlineStatusesRequest request;
        request.add_runnertags(TagOf(kim));
        const auto seen = ResultOf(lee.Call(Calls::Friend::ListOnlineStatuses, request));
        // Appends the room to the status, as in "PING_IN_GROUP12345"; without a room, the status
        // stands alone. The request names one player, so the answer is at index 0.
        return Frontend::ClientNotificationType_Name(seen.statuses(0).status()) + seen.statuses(0).roomid();
    }
};

TEST_F(FriendsOnStreams, AreNotifiedOfEachOthersStatus) {
    // Lee has to be connected before Kim does anything, since Lee's stream is where the
    // notifications are expected.
    auto streamOfLee = OpenSession(lee.Channel(), lee.Token);
    Ping(streamOfLee, Frontend::PING_ONLINE);
    Frontend::FriendInviteRequest invitation;
    invitation.set_runnertag(TagOf(lee));
    ResultOf(kim.Call(Calls::Friend::FriendInvite, invitation));
    EXPECT_EQ(NextNotification(streamOfLee), Frontend::SERVER_NOTIFICATION_FRIEND);
    Frontend::RespondFriendInviteRequest acceptance;
    acceptance.set_runnertag(TagOf(kim));
    acceptance.set_accept(true);
    ResultOf(lee.Call(Calls::Friend::RespondFriendInvite, acceptance));
    EXPECT_EQ(StatusSeenByLee(), "PING_OFFLINE");

    // An optional, so that the test can close Kim's stream halfway through.
    std::optional streamOfKim = OpenSession(kim.Channel(), kim.Token);
    const auto isLeeNotified = [&] {
        return NextNotification(streamOfLee) == Frontend::SERVER_NOFITICATION_FRIEND_STATUS_CHANGE;
    };
    Ping(*streamOfKim, Frontend::PING_ONLINE);
    EXPECT_TRUE(isLeeNotified());
    EXPECT_EQ(StatusSeenByLee(), "PING_ONLINE");
    Frontend::CreateGroupRequest party;
    party.set_roomid("12345");
    ResultOf(kim.Call(Calls::Group::CreateGroup, party));
    // Creating a party changes the status without a ping from Kim.
    EXPECT_TRUE(isLeeNotified());
    EXPECT_EQ(StatusSeenByLee(), "PING_IN_GROUP12345");
    Ping(*streamOfKim, Frontend::PING_IN_GAME);
    EXPECT_TRUE(isLeeNotified());
    EXPECT_EQ(StatusSeenByLee(), "PING_IN_GAME12345");
    Ping(*streamOfKim, Frontend::PING_IN_GAME);  // the status doesn't change
    streamOfKim.reset();                         // as when the game quits or crashes
    // One notification is expected for the last two steps together. If the repeated ping had
    // caused one as well, it would be taken here, and the one for the disconnection would complete
    // the read below.
    EXPECT_TRUE(isLeeNotified());
    // The room outlasts the connection, because Kim hasn't left the party.
    EXPECT_EQ(StatusSeenByLee(), "PING_OFFLINE12345");

    const auto more = streamOfLee.Read();
    kim.State();
    EXPECT_FALSE(more.Done());
}

// The player uses the same account on two devices.
TEST_F(BackendStreams, NotifyEachDeviceOfChangesByOthers) {
    const BackendServer backend({.Folder = FreshFolder()});
    // Both objects stand for the same account and differ in their Device, by which the backend
    // tells who made a change.
    TestPlayer desk(backend), laptop(backend);
    desk.Device = "desk";
    laptop.Device = "laptop";
    const auto open = [](const TestPlayer& player) {
        auto stream = player.Channel().Open(Calls::Session::SessionStream, player.Headers());
        Frontend::SessionRequest ping;
        ping.set_type(Frontend::PING_ONLINE);
        ping.set_deviceid(player.Device);
        EXPECT_EQ(CodeOf(stream.Write(ping)), StatusCode::OK);
        player.State();  // once this later call has a response, the backend has opened the stream
        return stream;
    };
    auto onDesk = open(desk), onLaptop = open(laptop);
    // A read delivers a single message, so after each notification a new read must be started. The
    // one on the desk stays pending until the laptop changes something.
    const auto messageOnDesk = onDesk.Read();
    auto messageOnLaptop = onLaptop.Read();

    Frontend::PostSingleModeRecordRequest run;
    run.set_docid("Prologue-01");
    run.set_matchtype("Stage");
    // A score of -1 marks the start of a run rather than a time. The same request is sent again
    // below with 42 seconds.
    run.set_score(ScoreAtStart);
    ResultOf(desk.Call(Calls::Map::PostSingleModeRecord, run));
    // Waiting for the laptop's message first gives a wrong notification to the desk time to arrive
    // before the next check.
    EXPECT_EQ(ResultOf(messageOnLaptop)->type(), Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
    messageOnLaptop = onLaptop.Read();
    EXPECT_FALSE(messageOnDesk.Done()) << "a device must not be notified of its own changes";
    Frontend::ClaimRewardsRequest claim;
    claim.set_userid(desk.Id);
    claim.add_taskids("event_first_access");
    ResultOf(laptop.Call(Calls::Reward::ClaimRewards, claim));
    EXPECT_EQ(ResultOf(messageOnDesk)->type(), Frontend::SERVER_NOTIFICATION_FORCE_SYNC);
    // The desk finishes its run without having loaded the laptop's reward. The 500 gold and the 2
    // supercoins must both be there afterwards, so the backend may not overwrite the account with
    // an older state.
    run.set_score(42);
    run.set_supercoin(2);
    ResultOf(desk.Call(Calls::Map::PostSingleModeRecord, run));
    const Commons::UserState after = desk.State();
    EXPECT_EQ(after.userdata().gold(), 500) << "a run must not undo rewards that were claimed meanwhile";
    EXPECT_EQ(after.userdata().supercoin(), 2);
    // The finished run notifies the laptop as well. That message has to be consumed here, or the
    // check for silence below would fail.
    ResultOf(messageOnLaptop);
    messageOnLaptop = onLaptop.Read();

    const auto more = onDesk.Read();
    EXPECT_EQ(laptop.State().userdata().gold(), 500);
    desk.State();
    EXPECT_FALSE(more.Done() || messageOnLaptop.Done())
        << "reading the account must not notify other devices";
    ResultOf(desk.Call(Calls::UserData::DeleteUser));
    // This read was started before the deletion, so it shows that the very next message after the
    // silence is the one to log out. The desk, which asked for the deletion, gets none.
    const auto last = ResultOf(messageOnLaptop).value();
    EXPECT_EQ(last.type(), Frontend::SERVER_NOTIFICATION_LOG_OUT);
    EXPECT_EQ(last.message(), "account_deleted");
    EXPECT_FALSE(more.Done());
}

}  // namespace
}  // namespace Orvanta
