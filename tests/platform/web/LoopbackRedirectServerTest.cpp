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
    explicit BrowserConnection(const LoopbackRedirectServer& page)
        : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        const int port = std::stoi(page.Address().substr(page.Address().rfind(':') + 1));
        const sockaddr_in there{
            .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        connect(_socket, reinterpret_cast<const sockaddr*>(&there), sizeof there);
    }
    ~BrowserConnection() { close(_socket); }

    std::string Request(LoopbackRedirectServer& page, std::string_view text) {
        send(_socket, text.data(), text.size(), MSG_NOSIGNAL);
        std::string answer(10'000, '\0');
        for (int look = 0; look < 1000; ++look) {
            page.PollForRedirect();
            const ssize_t size = recv(_socket, answer.data(), answer.size(), MSG_DONTWAIT);
            if (size >= 0 || errno != EAGAIN) return answer.substr(0, size_t(std::max<ssize_t>(size, 0)));
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return "nothing";
    }

private:
    int _socket;
};

TEST(RedirectServer, AcceptsOnlyRequestsWithTheState) {
    LoopbackRedirectServer page("secret", "<h1>Done</h1>");
    std::vector<std::unique_ptr<BrowserConnection>> silent;
    for (int i = 0; i < 100; ++i) {
        silent.push_back(std::make_unique<BrowserConnection>(page));
        page.PollForRedirect();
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
        BrowserConnection(page).Request(page, request);
        EXPECT_FALSE(page.PollForRedirect()) << request.substr(0, 80);
    }
    const std::string answer =
        BrowserConnection(page).Request(page, "GET /?state=secret&code=4%2F711 HTTP/1.1\r\n\r\n");
    EXPECT_TRUE(answer.starts_with("HTTP/1.1 200") && answer.ends_with("<h1>Done</h1>")) << answer;
    ASSERT_TRUE(page.PollForRedirect());
    EXPECT_EQ(page.RedirectParameters().Get("code"), "4/711");
}

// Other users of the machine can read the state from the browser's command line.
TEST(RedirectServer, RejectsOtherUsersOfTheMachine) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can be somebody else";
    LoopbackRedirectServer page("secret", "<h1>Done</h1>");
    std::unique_ptr<BrowserConnection> other;
    std::thread([&] {
        constexpr int nobody = 65534;
        syscall(
            SYS_setfsuid, nobody);  // changes the user of this thread only, and of the socket that it opens
        other = std::make_unique<BrowserConnection>(page);
    }).join();
    const std::string request = "GET /?state=secret&code=theirs HTTP/1.1\r\n\r\n";
    EXPECT_TRUE(other->Request(page, request).starts_with("HTTP/1.1 404"));
    EXPECT_FALSE(page.PollForRedirect());
    BrowserConnection(page).Request(page, request);
    EXPECT_TRUE(page.PollForRedirect());
}

}  // namespace
}  // namespace Orvanta
