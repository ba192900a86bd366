#include "web/LoopbackRedirectServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

static constexpr std::string_view NotFoundResponse =
    "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";

using GetAddress = decltype(getsockname);
// Returns one of the two addresses of a socket: that of this server if `getAddress` is getsockname, or that
// of the browser if it is getpeername.
static sockaddr_in AddressOf(int socket, GetAddress* getAddress) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getAddress(socket, reinterpret_cast<sockaddr*>(&address), &size);
    return address;
}

// Returns an address as /proc/net/tcp contains it, such as "0100007F:1F90" for 127.0.0.1:8080.
static std::string AddressInProc(const sockaddr_in& address) {
    char text[20];
    std::snprintf(text, sizeof text, "%08X:%04X", address.sin_addr.s_addr, ntohs(address.sin_port));
    return text;
}

// Returns whether the browser at the other end of the connection runs as this user. The request also
// contains the random `state` of the sign-in, but other users can read that in the browser's command line.
static bool IsFromThisUser(int socket) {
    const std::string browserAddress = AddressInProc(AddressOf(socket, getpeername));
    const std::string serverAddress = AddressInProc(AddressOf(socket, getsockname));
    // These files list both sides of each local connection. Browsers may use an IPv6 socket, so search tcp6
    // as well. It contains the same IPv4 addresses with a prefix.
    for (const char* fileName : {"/proc/net/tcp", "/proc/net/tcp6"}) {
        std::ifstream file(fileName);
        for (std::string line; std::getline(file, line);) {
            // A line of these files looks like this:
            // "0: 0100007F:C0DE 0100007F:1F90 01 00000000:00000000 00:00000000 00000000 1000 ..."
            std::istringstream columns(line);
            std::string number, localAddress, remoteAddress, connectionState, queues, timer, retransmissions;
            uid_t user = 0;
            columns >> number >> localAddress >> remoteAddress >> connectionState >> queues >> timer >>
                retransmissions >> user;
            const bool isBrowserSide =
                localAddress.ends_with(browserAddress) && remoteAddress.ends_with(serverAddress);
            if (isBrowserSide) return user == getuid();
        }
    }
    return false;
}

LoopbackRedirectServer::LoopbackRedirectServer(std::string state, std::string html)
    : _state(std::move(state)),
      _html(std::move(html)),
      _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)) {
    constexpr int maxPending = 16;
    constexpr in_port_t anyFreePort = 0;
    const sockaddr_in address{
        .sin_family = AF_INET, .sin_port = anyFreePort, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    const bool isListening =
        bind(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
        listen(_socket, maxPending) == 0;
    if (isListening) return;
    close(_socket);
    throw std::runtime_error("can't listen on 127.0.0.1 for the browser's redirect");
}

LoopbackRedirectServer::~LoopbackRedirectServer() {
    for (const Connection& connection : _connections) close(connection.Socket);
    close(_socket);
}

std::string LoopbackRedirectServer::Address() const {
    return Format("http://127.0.0.1:{0}", ntohs(AddressOf(_socket, getsockname).sin_port));
}

bool LoopbackRedirectServer::PollForRedirect() {
    const auto isRedirected = [this] { return !_redirectParameters.empty(); };
    if (!isRedirected()) AcceptConnections();
    std::erase_if(_connections,
        [&](Connection& connection) { return !isRedirected() && ReceiveAndRespond(connection); });
    return isRedirected();
}

// Browsers open some connections in advance and may never use them, so the oldest connections are closed when
// there are too many.
void LoopbackRedirectServer::AcceptConnections() {
    constexpr size_t maxConnections = 30;
    for (;;) {
        const int socket = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
        if (socket < 0) return;
        _connections.push_back({.Socket = socket});
        if (_connections.size() <= maxConnections) continue;
        close(_connections.front().Socket);
        _connections.erase(_connections.begin());
    }
}

// Appends the received data to connection.Request. Returns whether more data may arrive.
bool LoopbackRedirectServer::Receive(Connection& connection) {
    constexpr size_t maxRequestSize = 16 << 10;
    while (connection.Request.size() < maxRequestSize) {
        char buffer[4096];
        const ssize_t count = recv(connection.Socket, buffer, sizeof buffer, 0);
        if (count < 0) return errno == EAGAIN;
        if (count == 0) return false;  // the browser has closed the connection
        connection.Request.append(buffer, size_t(count));
    }
    return false;  // the request is too long
}

// Returns false if the rest of the request may still arrive. Otherwise responds, closes the connection and
// returns true.
bool LoopbackRedirectServer::ReceiveAndRespond(Connection& connection) {
    const bool canMoreArrive = Receive(connection);
    const std::string& request = connection.Request;
    const bool isComplete = request.find("\r\n\r\n") != request.npos;
    if (!isComplete && canMoreArrive) return false;

    const bool isAccepted = isComplete && IsFromThisUser(connection.Socket);
    const std::string response = isAccepted ? HandleRequest(request) : std::string(NotFoundResponse);
    send(connection.Socket, response.data(), response.size(), MSG_NOSIGNAL);
    close(connection.Socket);
    return true;
}

// Returns the response. If the request is the redirect, also stores its parameters.
std::string LoopbackRedirectServer::HandleRequest(std::string_view request) {
    constexpr std::string_view startOfRedirect = "GET /?";
    const std::string_view requestLine = request.substr(0, request.find(" HTTP/1."));
    WebForm parameters(
        requestLine.starts_with(startOfRedirect) ? requestLine.substr(startOfRedirect.size()) : "");
    if (parameters.Get("state") != _state) return std::string(NotFoundResponse);
    _redirectParameters = std::move(parameters);
    return Format(
        "HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: {0}\r\n"
        "Cache-Control: no-store\r\nReferrer-Policy: no-referrer\r\nConnection: close\r\n\r\n{1}",
        _html.size(), _html);
}

}  // namespace Orvanta
