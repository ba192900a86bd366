#include "server/Door.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta::Backend {

namespace {

constexpr int yes = 1;

int Listen(int port, bool isOpen) {
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_port = htons(uint16_t(port));
    here.sin_addr.s_addr = htonl(isOpen ? INADDR_ANY : INADDR_LOOPBACK);
    const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    setsockopt(line, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(line, reinterpret_cast<sockaddr*>(&here), sizeof here) == 0 && listen(line, SOMAXCONN) == 0)
        return line;
    const std::string why = std::strerror(errno);
    close(line);
    throw std::runtime_error(Format("can't listen at port {0}: {1}", port, why));
}

bool IsOnThisMachine(const sockaddr_in& address) {
    return ntohl(address.sin_addr.s_addr) == INADDR_LOOPBACK;
}

}  // namespace

Door::Door(int port, bool isOpen) : _port(Listen(port, isOpen)) {}

Door::~Door() {
    _isClosed = true;
    shutdown(_port, SHUT_RDWR);  // whoever waits there wakes up
    if (_keeper.joinable()) _keeper.join();
    close(_port);
}

int Door::Port() const {
    sockaddr_in here{};
    socklen_t size = sizeof here;
    getsockname(_port, reinterpret_cast<sockaddr*>(&here), &size);
    return ntohs(here.sin_port);
}

void Door::LeadTo(std::unique_ptr<Server> server) {
    _server = std::move(server);
    _keeper = std::thread([this] {
        while (!_isClosed) LetIn();
    });
}

void Door::LetIn() {
    Guest guest{};
    socklen_t size = sizeof guest.From;
    guest.Line =
        accept4(_port, reinterpret_cast<sockaddr*>(&guest.From), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (guest.Line < 0) {  // he has left again, or there are too many; some will leave
        if (!_isClosed) std::this_thread::sleep_for(std::chrono::milliseconds(20));
        return;
    }
    if (!HasRoomFor(guest)) {
        close(guest.Line);
        return;
    }
    setsockopt(guest.Line, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    Server::NewConnectionParameters line;
    line.listener_fd = _port;
    line.fd = guest.Line;  // the server closes it
    _server->HandleNewConnection(&line);
}

void Door::SendAway(const std::string& machine) {
    constexpr std::chrono::seconds pause{30};
    const std::lock_guard lock(_guard);
    const in_addr_t address = inet_addr(machine.c_str());
    _sentAway[address] = std::chrono::steady_clock::now() + pause;
    for (const Guest& one : _guests)
        if (one.From.sin_addr.s_addr == address && !HasLeft(one)) shutdown(one.Line, SHUT_RDWR);
}

// The server doesn't say when one has left. Then his line leads nowhere, or to somebody else.
bool Door::HasLeft(const Guest& guest) {
    sockaddr_in other{};
    socklen_t size = sizeof other;
    return getpeername(guest.Line, reinterpret_cast<sockaddr*>(&other), &size) != 0 ||
           other.sin_port != guest.From.sin_port || other.sin_addr.s_addr != guest.From.sin_addr.s_addr;
}

bool Door::HasRoomFor(const Guest& guest) {
    constexpr int most = 100;  // of an address, behind which there may be many players
    if (IsOnThisMachine(guest.From)) return true;
    const std::lock_guard lock(_guard);
    std::erase_if(
        _sentAway, [now = std::chrono::steady_clock::now()](const auto& one) { return one.second <= now; });
    if (_sentAway.contains(guest.From.sin_addr.s_addr)) return false;
    std::erase_if(_guests, HasLeft);
    const auto isFromThere = [&guest](const Guest& one) {
        return one.From.sin_addr.s_addr == guest.From.sin_addr.s_addr;
    };
    if (std::ranges::count_if(_guests, isFromThere) >= most) return false;
    _guests.push_back(guest);
    return true;
}

}  // namespace Orvanta::Backend
