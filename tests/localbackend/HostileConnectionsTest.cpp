/*
 * Checks that a local backend goes on serving its players when others crowd it. Silent opens raw
 * sockets that send nothing and counts how many the other side has left open, while TestPlayer
 * makes the honest calls beside them. The limits on visits and on new accounts are tested by
 * calling Visitors and Accounts directly, with addresses as text.
 */
#include <arpa/inet.h>
#include <fcntl.h>
#include <grpcpp/generic/async_generic_service.h>
#include <grpcpp/security/server_credentials.h>
#include <grpcpp/server.h>
#include <grpcpp/server_builder.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "TestPlayer.h"
#include "core/Clock.h"
#include "core/Peer.h"
#include "server/Account.h"
#include "server/Accounts.h"
#include "server/Door.h"
#include "server/Visitors.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Connections that say nothing. This machine has many addresses, and these come from 127.0.0.3.
class Silent {
public:
    // The sockets are made here and connected later, so a test can lower the limit on open files
    // in between and still connect.
    explicit Silent(int count) {
        while (int(_lines.size()) < count) _lines.push_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
    }
    ~Silent() {
        for (const int line : _lines) close(line);
    }
    void Connect(const LocalBackend& backend) const {
        const std::string& address = backend.Address();
        Connect(std::stoi(address.substr(address.rfind(':') + 1)));
    }
    // Source port 0 lets the system pick a free one for each line. The system completes the
    // handshake itself, so connect can succeed before the backend has accepted the connection.
    void Connect(int port) const {
        const sockaddr_in here = At("127.0.0.3", 0), there = At("127.0.0.1", port);
        for (const int line : _lines) {
            ASSERT_EQ(bind(line, reinterpret_cast<const sockaddr*>(&here), sizeof here), 0);
            ASSERT_EQ(connect(line, reinterpret_cast<const sockaddr*>(&there), sizeof there), 0);
        }
    }
    // Polls without waiting: 0 means that nothing has happened on the line, whereas a hang-up or
    // an error makes poll return 1.
    int CountOpen() const {
        return int(std::ranges::count_if(_lines, [](int line) {
            pollfd end{line, POLLRDHUP, 0};
            return poll(&end, 1, 0) == 0;
        }));
    }

private:
    static sockaddr_in At(const char* address, int port) {
        sockaddr_in at{};
        at.sin_family = AF_INET;
        at.sin_port = htons(uint16_t(port));
        inet_pton(AF_INET, address, &at.sin_addr);
        return at;
    }
    std::vector<int> _lines;
};

class HostileConnections : public testing::Test {
protected:
    Peer peer;
    Peer::Scope scope{peer};
    const LocalBackend backend{{.Folder = FreshFolder(), .OpenAt = "127.0.0.1"}};

    HostileConnections() { Time().Drive({}); }
};

TEST_F(HostileConnections, LeaveRoomForOthers) {
    const Silent many(300);
    many.Connect(backend);
    TestPlayer(backend).State();
    EXPECT_EQ(many.CountOpen(), 100);
}

// As if others had taken all the files that a program may open. gRPC's own port stayed closed after that.
TEST_F(HostileConnections, KeepNobodyOutWhenTheyHaveGone) {
    {
        const Silent some(5);
        rlimit before{};
        getrlimit(RLIMIT_NOFILE, &before);
        // open returns the lowest free number, and the limit is one above the highest number
        // allowed. If it returns 40, then 0 to 39 are taken and 40 is no longer allowed, so
        // nothing more can be opened. The hard limit stays, so that the old limit can be restored.
        const rlimit none{rlim_t(open("/dev/null", O_RDONLY | O_CLOEXEC)), before.rlim_max};
        close(int(none.rlim_cur));
        setrlimit(RLIMIT_NOFILE, &none);
        some.Connect(backend);
        // The backend lives in this same process, so the limit holds for it too. The pause lets it
        // meet the connections while it can't open a file for them.
        usleep(100'000);
        setrlimit(RLIMIT_NOFILE, &before);
    }
    EXPECT_FALSE(TestPlayer(backend).State().userdata().userid().empty());
}

// The gRPC server gets no port of its own: the door listens and passes connections on through the
// acceptor, which must be added before the server is built.
TEST(Door, StaysClosedForThoseWhoWereSentAway) {
    grpc::ServerBuilder builder;
    auto entrance = builder.experimental().AddExternalConnectionAcceptor(
        grpc::ServerBuilder::experimental_type::ExternalConnectionType::FROM_FD,
        grpc::InsecureServerCredentials());
    grpc::CallbackGenericService service;
    builder.RegisterCallbackGenericService(&service);
    const auto server = builder.BuildAndStart();
    Backend::Door door(0, true);
    door.LeadTo(std::move(entrance));
    const Silent before(3), after(3);
    before.Connect(door.Port());
    usleep(100'000);
    // Without this check, the 0 at the end could also mean that nobody had been let in.
    EXPECT_EQ(before.CountOpen(), 3);
    door.SendAway("127.0.0.3");
    after.Connect(door.Port());
    usleep(100'000);
    EXPECT_EQ(before.CountOpen() + after.CountOpen(), 0);
}

TEST(Visitors, HaveMuchUnderWayButNotEverything) {
    Backend::Visitors visitors;
    std::vector<std::shared_ptr<const void>> open;
    // A visit counts as long as its pointer is kept, and an empty pointer is a refusal. The bound
    // of 5000 ends the loop if no refusal comes.
    while (const auto visit = visitors.Enter("192.168.0.7")) {
        open.push_back(visit);
        ASSERT_LT(open.size(), 5000u);
    }
    EXPECT_GT(open.size(), 500u) << "a whole household may play there";
    EXPECT_TRUE(visitors.Enter("192.168.0.8"));
    open.clear();
    EXPECT_FALSE(visitors.Enter("192.168.0.7")) << "he has asked often enough for now";
    usleep(50'000);
    EXPECT_TRUE(visitors.Enter("192.168.0.7"));
    EXPECT_FALSE(visitors.IsFlood("192.168.0.7"));
    // The visits end at once here, so it's the number of requests that adds up.
    for (int i = 0; i < 3000; ++i) visitors.Enter("192.168.0.7");
    EXPECT_TRUE(visitors.IsFlood("192.168.0.7")) << "he takes no refusal";
}

// Of a day: 20 from one address, 500 altogether.
TEST(Newcomers, AreSoManyADayAndNoMore) {
    Backend::Accounts accounts(FreshFolder() + "/accounts.db", std::chrono::hours(1));
    accounts.Use({.OpenAt = "192.168.0.2"});
    int count = 0;
    // The secret decides who is asking: the same name gives the same secret, and so the same
    // account.
    const auto come = [&](const std::string& machine, const std::string& name) {
        identity::SignInRequest request;
        request.set_secret(name + std::string(32, '.'));
        try {
            accounts.Answer({Calls::Identity::SignIn.Path, "", request.SerializeAsString(), "", machine});
            return true;
        } catch (const Backend::Refusal& refusal) {
            EXPECT_EQ(refusal.Code, grpc::StatusCode::RESOURCE_EXHAUSTED);
            return false;
        }
    };
    while (come("192.168.0.7", std::to_string(count))) ASSERT_LT(++count, 100);
    EXPECT_EQ(count, 20);
    EXPECT_TRUE(come("192.168.0.7", "0")) << "he has been here before";
    for (int other = 8; come("192.168.0." + std::to_string(other), std::to_string(count)); ++other)
        ASSERT_LT(++count, 1000);
    EXPECT_EQ(count, 500);
    EXPECT_TRUE(come("127.0.0.1", "the owner"));
}

}  // namespace
}  // namespace Orvanta
