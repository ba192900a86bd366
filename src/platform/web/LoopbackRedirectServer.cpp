#include "web/LoopbackRedirectServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

static int PortOf(int socket, decltype(getsockname)* end) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    end(socket, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

// Returns whether the connection comes from a process of this user. Other users can read the `state` in the
// browser's command line, so knowing it isn't enough. Browsers may connect from an IPv6 socket, so tcp6 is
// searched as well.
static bool IsOfThisUser(int line) {
    const unsigned browser = PortOf(line, getpeername), here = PortOf(line, getsockname);
    for (const char* file : {"/proc/net/tcp", "/proc/net/tcp6"}) {
        std::ifstream lines(file);
        for (std::string each; std::getline(lines, each);) {
            unsigned from = 0, to = 0, user = 0;  // the format skips the other columns
            std::sscanf(each.c_str(), "%*s %*[^:]:%x %*[^:]:%x %*s %*s %*s %*s %u", &from, &to, &user);
            if (from == browser && to == here) return user == getuid();
        }
    }
    return false;
}

LoopbackRedirectServer::LoopbackRedirectServer(std::string state, std::string html)
    : _state(std::move(state)),
      _html(std::move(html)),
      _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)) {
    sockaddr_in here{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(_socket, reinterpret_cast<sockaddr*>(&here), sizeof here) == 0 && listen(_socket, 16) == 0)
        return;
    close(_socket);
    throw std::runtime_error("no browser can come back to this machine");
}

LoopbackRedirectServer::~LoopbackRedirectServer() {
    for (const Line& line : _lines) close(line.Socket);
    close(_socket);
}

std::string LoopbackRedirectServer::Address() const {
    return Format("http://127.0.0.1:{0}", PortOf(_socket, getsockname));
}

bool LoopbackRedirectServer::IsVisited() {
    if (_brought.empty()) TakeNew();
    std::erase_if(_lines, [this](Line& line) { return _brought.empty() && HasEnded(line); });
    return !_brought.empty();
}

// Accepts new connections. Browsers open some in advance, which may stay silent, so the oldest are closed
// when there are too many.
void LoopbackRedirectServer::TakeNew() {
    constexpr size_t most = 30;
    for (int socket; (socket = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK)) >= 0;) {
        _lines.push_back({socket, {}});
        if (_lines.size() <= most) continue;
        close(_lines.front().Socket);
        _lines.erase(_lines.begin());
    }
}

bool LoopbackRedirectServer::HasEnded(Line& line) {
    constexpr size_t longest = 16 << 10;
    char part[4096];
    ssize_t count;
    while ((count = recv(line.Socket, part, sizeof part, 0)) > 0 && line.Said.size() < longest)
        line.Said.append(part, size_t(count));
    const bool isWhole = line.Said.find("\r\n\r\n") != line.Said.npos;
    const bool saysMore = count < 0 && errno == EAGAIN && line.Said.size() < longest;
    if (!isWhole && saysMore) return false;
    const std::string answer = Answer(isWhole && IsOfThisUser(line.Socket) ? line.Said : "");
    send(line.Socket, answer.data(), answer.size(), MSG_NOSIGNAL);
    close(line.Socket);
    return true;
}

std::string LoopbackRedirectServer::Answer(std::string_view request) {
    constexpr std::string_view page = "GET /?";
    const std::string_view line = request.substr(0, request.find(" HTTP/1."));
    WebForm form(line.starts_with(page) ? line.substr(page.size()) : "");
    if (form.Get("state") != _state)
        return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
    _brought = std::move(form);
    return Format(
        "HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: {0}\r\n"
        "Cache-Control: no-store\r\nReferrer-Policy: no-referrer\r\nConnection: close\r\n\r\n{1}",
        _html.size(), _html);
}

}  // namespace Orvanta
