/*
 * Plays the browser that is redirected to a local server after a sign-in, over real loopback
 * sockets. Client and server share one thread: a request is sent, then polling the server
 * alternates with looking for its response. The tests check that only a GET of the right path with
 * the right state, from the same user, counts as the redirect.
 */
#include "web/LoopbackRedirectServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <thread>

namespace Orvanta {
namespace {

// A browser's connection to the redirect server.
class BrowserConnection {
public:
    explicit BrowserConnection(const LoopbackRedirectServer& server)
        : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        // The port is whatever follows the last colon of the address.
        const int port = std::stoi(server.Address().substr(server.Address().rfind(':') + 1));
        const sockaddr_in there{
            .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        // This returns before the server accepts the connection, because the system completes it
        // in the listening queue. Otherwise the single thread would block here.
        connect(_socket, reinterpret_cast<const sockaddr*>(&there), sizeof there);
    }
    ~BrowserConnection() { close(_socket); }

    // Returns what the first successful read delivers, "" if the connection ended or failed, or
    // "nothing" after 1000 polls without either. MSG_NOSIGNAL keeps a connection that the server
    // has already closed from ending the test program.
    std::string Request(LoopbackRedirectServer& server, std::string_view text) {
        send(_socket, text.data(), text.size(), MSG_NOSIGNAL);
        std::string response(10'000, '\0');
        for (int poll = 0; poll < 1000; ++poll) {
            server.PollForRedirect();
            const ssize_t size = recv(_socket, response.data(), response.size(), MSG_DONTWAIT);
            // EAGAIN only means that no data has arrived yet, so polling goes on.
            if (size >= 0 || errno != EAGAIN) return response.substr(0, size_t(std::max<ssize_t>(size, 0)));
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return "nothing";
    }

private:
    int _socket;
};

TEST(RedirectServer, AcceptsOnlyRequestsWithTheState) {
    LoopbackRedirectServer server("secret", "<h1>Done</h1>");
    std::vector<std::unique_ptr<BrowserConnection>> silent;
    // These connections stay open without sending anything. The server must still answer the later
    // ones.
    for (int i = 0; i < 100; ++i) {
        silent.push_back(std::make_unique<BrowserConnection>(server));
        server.PollForRedirect();
    }
    const std::string cases[] = {
        "GET /favicon.ico HTTP/1.1\r\n\r\n",
        "GET / HTTP/1.1\r\n\r\n",
        "GET /?code=4711 HTTP/1.1\r\n\r\n",
        "GET /?code=4711&state= HTTP/1.1\r\n\r\n",
        "GET /?code=4711&state=guess HTTP/1.1\r\n\r\n",
        "GET /other?code=4711&state=secret HTTP/1.1\r\n\r\n",
        "POST /?code=4711&state=secret HTTP/1.1\r\n\r\n",
        "POST / HTTP/1.1\r\n\r\nGET /?code=4711&state=secret HTTP/1.1\r\n\r\n",
        "\r\n\r\n",
        std::string(100'000, 'x'),
    };
    for (const std::string& request : cases) {
        BrowserConnection(server).Request(server, request);
        // Request ignores the results of its own polls, so the server is asked again here.
        EXPECT_FALSE(server.PollForRedirect()) << request.substr(0, 80);
    }
    const std::string response =
        BrowserConnection(server).Request(server, "GET /?state=secret&code=4%2F711 HTTP/1.1\r\n\r\n");
    EXPECT_TRUE(response.starts_with("HTTP/1.1 200") && response.ends_with("<h1>Done</h1>")) << response;
    ASSERT_TRUE(server.PollForRedirect());
    // The code was sent as 4%2F711, so this also checks the decoding.
    EXPECT_EQ(server.RedirectParameters().Get("code"), "4/711");
}

// Other users of the machine can read the state from the browser's command line.
TEST(RedirectServer, RejectsOtherUsersOfTheMachine) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can connect as another user";
    LoopbackRedirectServer server("secret", "<h1>Done</h1>");
    std::unique_ptr<BrowserConnection> other;
    std::thread([&] {
        constexpr int nobody = 65534;
        // Changes only the user of this thread, and of the socket that it opens.
        syscall(SYS_setfsuid, nobody);
        other = std::make_unique<BrowserConnection>(server);
    }).join();
    const std::string request = "GET /?state=secret&code=theirs HTTP/1.1\r\n\r\n";
    EXPECT_TRUE(other->Request(server, request).starts_with("HTTP/1.1 404"));
    EXPECT_FALSE(server.PollForRedirect());
    // The same request from the test's own user must still work after the rejected one.
    BrowserConnection(server).Request(server, request);
    EXPECT_TRUE(server.PollForRedirect());
}

}  // namespace
}  // namespace Orvanta
