/*
 * Opens too many, malformed or never completed connections to a backend in the same process, and
 * checks that it closes them and still serves others. SilentConnections holds plain sockets
 * without TLS, while RawHttp2Client sends chosen HTTP/2 frames. In several tests, a call by
 * TestPlayer afterwards shows that the backend still answers. Limits apply per address, so the
 * tests use different loopback addresses to act as different clients. The last tests check
 * ClientQuota and the limits for new accounts directly, without connections.
 */
#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <mutex>

#include "TestPlayer.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "data/DataManager.h"
#include "server/CallDispatcher.h"
#include "server/ClientQuota.h"
#include "store/Account.h"
#include "support/FreshFolder.h"
#include "support/RawHttp2Client.h"

namespace Orvanta {
namespace {

constexpr bool ReadsResponses = true;

// Connections that don't use TLS, and send nothing until Send is called. They come from 127.0.0.3, which the
// backend doesn't treat as local.
class SilentConnections {
public:
    // Creates the sockets early, so that Connect needs no new file descriptors. A failed call
    // leaves -1 in the list, which the check of bind in Connect reports.
    explicit SilentConnections(int count) {
        while (int(_sockets.size()) < count)
            _sockets.push_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
    }
    ~SilentConnections() {
        for (const int socket : _sockets) close(socket);
    }
    void Connect(int port) const {
        // Port 0 lets the system pick a free port, while bind fixes the source address. A failing
        // ASSERT only leaves Connect, and the calling test goes on.
        const sockaddr_in local = RawHttp2Client::SocketAddress("127.0.0.3", 0),
                          server = RawHttp2Client::SocketAddress("127.0.0.1", port);
        for (const int socket : _sockets) {
            ASSERT_EQ(bind(socket, reinterpret_cast<const sockaddr*>(&local), sizeof local), 0);
            ASSERT_EQ(connect(socket, reinterpret_cast<const sockaddr*>(&server), sizeof server), 0);
        }
    }
    void Send(std::string_view text) const {
        for (const int socket : _sockets) send(socket, text.data(), text.size(), MSG_NOSIGNAL);
    }
    int CountOpen() const {
        return int(std::ranges::count_if(_sockets, [](int socket) {
            // With a timeout of 0, poll returns at once, and a result of 0 means that the other
            // side hasn't hung up. Unread data doesn't matter, as POLLIN isn't requested.
            pollfd hangup{socket, POLLRDHUP, 0};
            return poll(&hangup, 1, 0) == 0;
        }));
    }

private:
    std::vector<int> _sockets;
};

// Collects the log of all threads.
class CollectedLog {
public:
    std::vector<std::string> Lines() {
        const std::lock_guard lock(_guard);
        return _lines;
    }

private:
    std::mutex _guard;
    std::vector<std::string> _lines;
    // Must stay the last member: it is constructed after _guard and _lines and destroyed before
    // them, so both exist whenever the lambda runs.
    const LogRedirection _redirection{[this](LogLevel, std::string_view text) {
        const std::lock_guard lock(_guard);
        _lines.emplace_back(text);
    }};
};

class HostileConnections : public testing::Test {
protected:
    CollectedLog log;  // outlives the backend, which logs in its threads
    GameInstance instance;
    GameInstance::Scope scope{instance};
    const BackendServer backend{{.Folder = FreshFolder(), .OpenAt = "127.0.0.1"}};

    HostileConnections() { Time().Drive({}); }
    int Port() const { return std::stoi(backend.Address().substr(backend.Address().rfind(':') + 1)); }
};

TEST_F(HostileConnections, AreLimitedPerAddress) {
    const SilentConnections many(300);
    many.Connect(Port());
    // This call is behind the 300 connections in the accept queue. Once it is answered, the
    // backend has dealt with them, and the count is final.
    TestPlayer(backend).State();
    EXPECT_EQ(many.CountOpen(), 100);
}

// Connections over the limit must be closed quickly, because they are in the same accept queue as all others.
TEST_F(HostileConnections, DontDelayOtherClients) {
    const SilentConnections many(100);
    many.Connect(Port());
    const auto start = std::chrono::steady_clock::now();
    // The 100 connections above use up the limit of their address, so each of these is one too
    // many. The temporary object closes its socket at the end of the statement, so they don't pile
    // up on this side.
    for (int i = 0; i < 3000; ++i) SilentConnections(1).Connect(Port());
    TestPlayer(backend).State();
    // Usually, this takes a fraction of a second, but several seconds with the sanitizers on a busy machine.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(15));
}

// Accepting must resume after a lack of file descriptors. gRPC's own listener doesn't.
TEST_F(HostileConnections, DontBlockOthersAfterTheyWereClosed) {
    {
        const SilentConnections some(5);
        // Called before the limit is set, because the undefined-behaviour sanitizer opens files when it
        // checks a call of the fixture.
        const int port = Port();
        rlimit previousLimit{};
        getrlimit(RLIMIT_NOFILE, &previousLimit);
        // open returns the lowest free descriptor, and the limit is one more than the highest
        // number allowed. If 37 is free, 0 to 36 are taken, and a limit of 37 leaves no number for
        // a new file. The backend shares this process, so its accept fails too.
        const int lowestFreeFile = open("/dev/null", O_RDONLY | O_CLOEXEC);
        close(lowestFreeFile);
        // Keeps the hard limit, because a process without privileges couldn't raise it again.
        const rlimit noMoreFiles{rlim_t(lowestFreeFile), previousLimit.rlim_max};
        setrlimit(RLIMIT_NOFILE, &noMoreFiles);
        // The kernel completes these connections without an accept. The pause lets the backend run
        // into the failure before the limit is lifted.
        some.Connect(port);
        usleep(100'000);
        setrlimit(RLIMIT_NOFILE, &previousLimit);
    }
    EXPECT_FALSE(TestPlayer(backend).State().userdata().userid().empty());
}

// gRPC would buffer such frames without a limit, and wait for the rest without a timeout.
TEST_F(HostileConnections, AreClosedWhenTheySendFramesThatNoGameSends) {
    using enum RawHttp2Client::Type;
    constexpr int whole = RawHttp2Client::EndOfHeaders;
    const std::string call = RawHttp2Client::CallHeaders("/frontend.Sync/Sync", "");
    const auto frame = &RawHttp2Client::Frame;
    // The first case is the control: a plain call stays open, so the others are closed for what
    // differs from it. In the cases of 2 GB, 1u << 31 announces 2,147,483,648 bytes but hardly any
    // follow, so the backend must judge by the announced length. HTTP/2 defines no flags for
    // Priority frames, so the EndOfStream bit there must not count as the end of the call.
    const struct {
        const char* what;
        std::string frames;
        bool isClosed;
    } cases[] = {
        {"a call", frame(Headers, whole, 1, call), false},
        {"headers in parts", frame(Headers, 0, 1, call), true},
        {"long headers",
            frame(Headers, whole, 1,
                call + RawHttp2Client::Header("x", std::string(100, 'y')) + std::string(9'000, '\x83')),
            true},
        {"one header a thousand times", frame(Headers, whole, 1, call + std::string(1'000, '\x83')), true},
        {"a header that is longer than its frame", frame(Headers, whole, 1, call + "\x40\x7f"), true},
        {"a message of 2 GB",
            frame(Headers, whole, 1, call) + frame(Data, 0, 1, RawHttp2Client::Message("x", 1u << 31)), true},
        {"a message of 2 GB after a frame that only seems to end the call",
            frame(Headers, whole, 1, call) +
                frame(Priority, RawHttp2Client::EndOfStream, 1, std::string(5, '\0')) +
                frame(Data, 0, 1, RawHttp2Client::Message("x", 1u << 31)),
            true},
        {"a compressed message, which can be much larger than it seems",
            frame(Headers, whole, 1, call) + frame(Data, 0, 1, RawHttp2Client::Message("x", 1, true)), true},
    };
    for (const auto& c : cases) {
        RawHttp2Client connection(Port());
        connection.Send(c.frames);
        // A closure may take up to 10,000 steps of 1 ms, but the loop ends as soon as it is seen.
        for (int i = 0; i < (c.isClosed ? 10'000 : 100) && connection.IsOpen() == c.isClosed; ++i)
            usleep(1'000);
        EXPECT_EQ(connection.IsOpen(), !c.isClosed) << c.what;
    }
}

// The reason is logged before a connection is closed, so the test waits until then and checks the log.
TEST_F(HostileConnections, AreLoggedWithTheReasonButOnlyTenTimesAnHour) {
    {
        // Leaving without sending a request is no offence, so neither of these may appear in the
        // log compared below.
        const SilentConnections leaving(1);
        leaving.Connect(Port());
        const RawHttp2Client alsoLeaving(Port());
    }
    TestPlayer(backend).State();
    const auto waitUntilClosed = [](auto isOpen) {
        for (int i = 0; i < 10'000 && isOpen(); ++i) usleep(1'000);
        EXPECT_FALSE(isOpen());
    };
    constexpr std::string_view oldHttp = "GET /frontend.Sync/Sync HTTP/1.1\r\nHost: here\r\n\r\n";
    const SilentConnections withoutTls(1);
    withoutTls.Connect(Port());
    withoutTls.Send(oldHttp);
    waitUntilClosed([&] { return withoutTls.CountOpen() > 0; });
    // This client uses TLS but then speaks HTTP/1.1, so it passes the check that stopped the
    // previous one and fails at the next.
    RawHttp2Client withOldHttp(Port(), ReadsResponses, "127.0.0.4", oldHttp);
    waitUntilClosed([&] { return withOldHttp.IsOpen(); });
    std::vector<std::string> expected = {
        "Rejected the connection of 127.0.0.3: TLS error: http request",
        "Rejected the connection of 127.0.0.4: the client doesn't use HTTP/2",
    };
    EXPECT_EQ(log.Lines(), expected);

    for (int i = 0; i < 20; ++i) {
        RawHttp2Client attacker(Port(), ReadsResponses, "127.0.0.5");
        attacker.Send(RawHttp2Client::Frame(RawHttp2Client::PushPromise, RawHttp2Client::None, 1, ""));
        waitUntilClosed([&] { return attacker.IsOpen(); });
    }
    // Ten lines are added to the two from above, 2 + 10 = 12, although the loop caused 20
    // rejections.
    expected.resize(12, "Rejected the connection of 127.0.0.5: the game never sends such a frame");
    EXPECT_EQ(log.Lines(), expected);
}

// SSL_read processes all pending key updates at once, so endless ones would block the thread.
TEST_F(HostileConnections, AreClosedWhenTheyUpdateTheirKeysEndlessly) {
    RawHttp2Client connection(Port());
    // The backend must close the connection within 1,000 updates, sent about 1 ms apart. The loop
    // ends early when an update can't be sent.
    for (int i = 0; i < 1'000 && connection.SendKeyUpdate(); ++i) usleep(1'000);
    EXPECT_FALSE(connection.IsOpen());
}

// A child process has copies of all sockets until it calls exec, which delays epoll's cleanup.
TEST_F(HostileConnections, AreCleanedUpWhileAChildProcessHasTheirSockets) {
    RawHttp2Client connection(Port());
    std::vector<int> copies;
    // Stands in for the child process by copying the descriptors below 200 to numbers from 200 on.
    // epoll reports a socket until all its copies are closed, so the data sent below can still
    // cause events after the backend has closed its own descriptor. Unused numbers give -1, which
    // close merely refuses.
    for (int file = 0; file < 200; ++file) copies.push_back(fcntl(file, F_DUPFD_CLOEXEC, 200));
    connection.Send(
        RawHttp2Client::Frame(RawHttp2Client::PushPromise, RawHttp2Client::None, 1, ""));  // not allowed
    for (int i = 0; i < 10; ++i) {
        usleep(10'000);
        connection.Send("more");
    }
    for (const int copy : copies) close(copy);
    EXPECT_FALSE(TestPlayer(backend).State().userdata().userid().empty());
}

TEST_F(HostileConnections, AreClosedWhenTheyKeepTooManyMessagesIncomplete) {
    const std::string part(1'000, 'x');
    // HTTP/2 requires odd, rising stream numbers from a client. Sharing the variable between
    // connections is possible because gaps are allowed.
    uint32_t stream = 1;
    enum Outcome { StaysOpen, IsClosed };
    // Begins ten uploads without completing them.
    const auto beginUploads = [&](RawHttp2Client& connection, const std::string& moreHeaders,
                                  Outcome expected) {
        for (int i = 0; i < 10 && connection.IsOpen(); ++i, stream += 2)
            connection.Send(
                RawHttp2Client::Frame(RawHttp2Client::Headers, RawHttp2Client::EndOfHeaders, stream,
                    RawHttp2Client::CallHeaders("/frontend.MapFiles/Upload", "") + moreHeaders) +
                RawHttp2Client::Frame(
                    RawHttp2Client::Data, 0, stream, RawHttp2Client::Message(part, 1'000'000)));
        // An open connection is watched for the full 100 ms to notice a late closure, while an
        // expected closure may take ten seconds.
        const int milliseconds = expected == IsClosed ? 10'000 : 100;
        for (int i = 0; i < milliseconds && connection.IsOpen(); ++i) usleep(1'000);
        EXPECT_EQ(connection.IsOpen(), expected == StaysOpen) << moreHeaders;
    };
    RawHttp2Client connection(Port());
    // Each upload announces 1,000,000 bytes but sends 1,000. Ten of them are allowed, and ten more
    // are too many.
    beginUploads(connection, "", StaysOpen);
    beginUploads(connection, "", IsClosed);

    // A reverse proxy on this machine opens a connection for each call.
    const std::string firstAddress = RawHttp2Client::Header("x-real-ip", "203.0.113.7"),
                      secondAddress = RawHttp2Client::Header("x-real-ip", "203.0.113.8");
    RawHttp2Client first(Port(), ReadsResponses, "127.0.0.1"), second(Port(), ReadsResponses, "127.0.0.1"),
        third(Port(), ReadsResponses, "127.0.0.1");
    // For local connections, the quota follows x-real-ip: second is closed because first still
    // holds ten uploads for the same address, while third names another one.
    beginUploads(first, firstAddress, StaysOpen);
    beginUploads(second, firstAddress, IsClosed);
    beginUploads(third, secondAddress, StaysOpen);
    RawHttp2Client directClient(Port());
    beginUploads(directClient, secondAddress, StaysOpen);
    // This client isn't treated as a local proxy, so naming a new address in the header gives it
    // no new quota, and its uploads add up to twenty.
    beginUploads(directClient, RawHttp2Client::Header("x-real-ip", "203.0.113.9"), IsClosed);
}

class ClientQuotas : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};
    SupplyConsts rules;
    std::shared_ptr<Backend::ClientQuota> quota;
    ClientQuotas() {
        DataManager::Load();
        rules = *DataManager::SupplyConsts;
        constexpr bool isLocal = false;
        quota = std::make_shared<Backend::ClientQuota>(rules, isLocal);
    }
};

TEST_F(ClientQuotas, LimitConcurrentCalls) {
    std::vector<Backend::ClientQuota::Reservation> calls;
    // The vector keeps the reservations alive, because destroying one frees its place, as pop_back
    // does below. The assertion ends the loop if no limit is reached.
    while (auto call = quota->Reserve(Backend::ClientQuota::Calls)) {
        calls.push_back(std::move(call));
        ASSERT_LT(calls.size(), 5000u);
    }
    EXPECT_GT(calls.size(), 200u) << "thirty players with several windows must be able to share an address";
    EXPECT_TRUE(quota->Reserve(Backend::ClientQuota::Connections)) << "connections must have their own quota";
    calls.pop_back();
    EXPECT_TRUE(quota->Reserve(Backend::ClientQuota::Calls));
}

TEST_F(ClientQuotas, ThrottleWhenTheCpuBudgetIsSpent) {
    using Seconds = Backend::ClientQuota::Seconds;
    // Spends the savings and then half of what is regained in a second. If that were 200 ms, the
    // quota would be overdrawn by 100 ms, which the pause of half a second pays back.
    quota->Charge(Seconds(rules.SavedCpuMillisecondsPerAddress / 1000.0));
    quota->Charge(Seconds(0.5 * rules.CpuMillisecondsPerAddress / 1000.0));
    EXPECT_TRUE(quota->IsThrottled());
    usleep(500'000);
    EXPECT_FALSE(quota->IsThrottled());
}

// New accounts per day: 40 per address, 500 in total.
TEST(NewAccounts, AreLimitedPerDay) {
    Backend::CallDispatcher dispatcher(FreshFolder() + "/accounts.db", std::chrono::hours(1));
    dispatcher.ConfigureGameServers({.OpenAt = "192.168.0.2"});
    int count = 0;
    const auto signIn = [&](const std::string& address, const std::string& name) {
        identity::SignInRequest request;
        // The secret decides which account is meant, so signing in with the same name again
        // reaches the existing account.
        request.set_secret(name + std::string(32, '.'));
        try {
            dispatcher.Handle({Calls::Identity::SignIn.Path, "", request.SerializeAsString(), "", address});
            return true;
        } catch (const Backend::Refusal& refusal) {
            EXPECT_EQ(refusal.Code, grpc::StatusCode::RESOURCE_EXHAUSTED);
            return false;
        }
    };
    while (signIn("192.168.0.7", std::to_string(count))) ASSERT_LT(++count, 100);
    EXPECT_EQ(count, 40) << "expected the limit of one address";
    EXPECT_TRUE(signIn("192.168.0.7", "0")) << "an existing account must not count as new";
    // Each address creates only one account here, so just the common limit can end the loop: after
    // the 40 above, 460 more succeed. The first name, 40, is still new, because the refused try
    // didn't raise count.
    for (int other = 8; signIn("192.168.0." + std::to_string(other), std::to_string(count)); ++other)
        ASSERT_LT(++count, 1000);
    EXPECT_EQ(count, 500) << "expected the limit of all addresses together";
    EXPECT_TRUE(signIn("127.0.0.1", "the owner")) << "the backend's own machine must have no limit";
}

}  // namespace
}  // namespace Orvanta
