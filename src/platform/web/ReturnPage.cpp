#include "web/ReturnPage.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

ReturnPage::ReturnPage(std::string state, std::string html)
    : _state(std::move(state)),
      _html(std::move(html)),
      _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)) {
    // The port stays 0, so the system picks a free one. Address() asks for it afterwards.
    sockaddr_in here{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (bind(_socket, reinterpret_cast<sockaddr*>(&here), sizeof here) == 0 && listen(_socket, 16) == 0)
        return;
    // The destructor doesn't run when the constructor throws, so the socket is closed here.
    close(_socket);
    throw std::runtime_error("no browser can come back to this machine");
}

ReturnPage::~ReturnPage() {
    for (const Line& line : _lines) close(line.Socket);
    close(_socket);
}

std::string ReturnPage::Address() const {
    sockaddr_in here{};
    socklen_t size = sizeof here;
    getsockname(_socket, reinterpret_cast<sockaddr*>(&here), &size);
    return Format("http://127.0.0.1:{0}", ntohs(here.sin_port));
}

bool ReturnPage::IsVisited() {
    if (_brought.empty()) TakeNew();
    // HasEnded has already closed the socket of a line that is erased here. The destructor closes
    // the lines that are left after the visit.
    std::erase_if(_lines, [this](Line& line) { return _brought.empty() && HasEnded(line); });
    return !_brought.empty();
}

// Browsers open lines that they may need later. Whoever keeps many and says nothing there loses the oldest.
void ReturnPage::TakeNew() {
    constexpr size_t most = 30;
    for (int socket; (socket = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK)) >= 0;) {
        _lines.push_back({socket, {}});
        if (_lines.size() <= most) continue;
        close(_lines.front().Socket);
        _lines.erase(_lines.begin());
    }
}

bool ReturnPage::HasEnded(Line& line) {
    constexpr size_t longest = 16 << 10;
    char part[4096];
    ssize_t count;
    while ((count = recv(line.Socket, part, sizeof part, 0)) > 0 && line.Said.size() < longest)
        line.Said.append(part, size_t(count));
    const bool isWhole = line.Said.find("\r\n\r\n") != line.Said.npos;
    const bool saysMore = count < 0 && errno == EAGAIN && line.Said.size() < longest;
    if (!isWhole && saysMore) return false;
    // A request that broke off or grew too long is answered as if it were empty.
    const std::string answer = Answer(isWhole ? line.Said : "");
    // If the browser has already gone, send would raise SIGPIPE without this flag, and that ends a
    // process by default.
    send(line.Socket, answer.data(), answer.size(), MSG_NOSIGNAL);
    close(line.Socket);
    return true;
}

std::string ReturnPage::Answer(std::string_view request) {
    constexpr std::string_view page = "GET /?";
    // "GET /?code=7&state=x HTTP/1.1" leaves "code=7&state=x" for the form. Any other path leaves
    // an empty form.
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
