/*
 * Accepts TCP connections, speaks TLS with them and leads each that has greeted on to gRPC through
 * a pair of local sockets. One thread, the keeper, does this work: it waits in epoll, lets
 * newcomers in and gives the guests turns, and what TakeTurn returns decides when a guest comes up
 * again or goes. Other threads share only the server and the two flags with it. The constructor
 * listens, LeadTo starts the keeper, Close stops newcomers, and the destructor waits for the
 * keeper to end.
 */
#include "server/Door.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/epoll.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstddef>
#include <system_error>

#include "core/Text.h"

namespace Orvanta::Backend {

namespace {

constexpr int yes = 1;

// Doesn't block, so that the keeper can accept until nobody waits. SO_REUSEADDR lets a restarted
// backend have its port again while connections of the last run are still timing out.
int Listen(int port, bool isOpen) {
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_port = htons(uint16_t(port));
    here.sin_addr.s_addr = htonl(isOpen ? INADDR_ANY : INADDR_LOOPBACK);
    const int line = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    setsockopt(line, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(line, reinterpret_cast<sockaddr*>(&here), sizeof here) == 0 && listen(line, SOMAXCONN) == 0)
        return line;
    // Kept before close, which may set errno anew.
    const int why = errno;
    close(line);
    throw std::system_error(why, std::generic_category(), Format("can't listen at port {0}", port));
}

// gRPC's clients only speak HTTP/2, and want to hear that the server does.
int ChooseHttp2(SSL*, const uint8_t** chosen, uint8_t* size, const uint8_t* offered, unsigned count, void*) {
    // ALPN's form: each name follows a byte with its length, so 2 stands before "h2". Without a
    // match the handshake fails.
    static constexpr uint8_t http2[] = {2, 'h', '2'};
    const int found =
        SSL_select_next_proto(const_cast<uint8_t**>(chosen), size, http2, sizeof http2, offered, count);
    return found == OPENSSL_NPN_NEGOTIATED ? SSL_TLSEXT_ERR_OK : SSL_TLSEXT_ERR_ALERT_FATAL;
}

// Partial writes let Guest::Speak drop what has gone out and try the rest later, and a retry may
// come from another address. Released buffers keep idle connections small. Without renegotiation
// or a session cache, a client can't ask for more handshakes on one line under TLS 1.2, and no
// sessions pile up here.
SSL_CTX* TlsWith(const Certificate& certificate) {
    SSL_CTX* tls = SSL_CTX_new(TLS_server_method());
    SSL_CTX_set_min_proto_version(tls, TLS1_2_VERSION);
    SSL_CTX_set_options(tls, SSL_OP_NO_RENEGOTIATION);
    SSL_CTX_set_session_cache_mode(tls, SSL_SESS_CACHE_OFF);
    SSL_CTX_set_mode(
        tls, SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER | SSL_MODE_RELEASE_BUFFERS);
    SSL_CTX_set_alpn_select_cb(tls, &ChooseHttp2, nullptr);
    certificate.ShowWith(*tls);
    return tls;
}

// Edge-triggered: epoll tells of a change once, not for as long as there is something to read. So
// whoever is told has to go on until nothing moves, or remember that there is more. A null guest
// stands for the port.
void Watch(int events, int line, Guest* guest) {
    epoll_event event{};
    event.events = EPOLLIN | EPOLLOUT | EPOLLRDHUP | EPOLLET;
    event.data.ptr = guest;
    epoll_ctl(events, EPOLL_CTL_ADD, line, &event);
}

}  // namespace

// From here on clients can connect, but they wait in the kernel's queue until LeadTo starts the
// keeper.
Door::Door(int port, bool isOpen, const Certificate& certificate, Visitors& visitors)
    : _port(Listen(port, isOpen)),
      _events(epoll_create1(EPOLL_CLOEXEC)),
      _tls(TlsWith(certificate), &SSL_CTX_free),
      _visitors(visitors) {
    Watch(_events, _port, nullptr);
}

// The keeper uses both descriptors and the guests, so it has to be joined before they are closed.
// It isn't joinable if LeadTo was never called.
Door::~Door() {
    Close();
    _isAbandoned = true;
    if (_keeper.joinable()) _keeper.join();
    close(_events);
    close(_port);
}

// Asks the kernel, because with port 0 only the kernel knows which one was taken.
int Door::Port() const {
    sockaddr_in here{};
    socklen_t size = sizeof here;
    getsockname(_port, reinterpret_cast<sockaddr*>(&here), &size);
    return ntohs(here.sin_port);
}

// The server is set before the thread starts, so the keeper finds it there. Only to be called
// once: assigning to a thread that is still joinable ends the program.
void Door::LeadTo(std::unique_ptr<Server> server) {
    _server = std::move(server);
    _keeper = std::thread([this] { Keep(); });
}

// Takes the lock that BringIn holds while it hands over a connection, so the server can't vanish
// in between. The destructor calls this again, which changes nothing more.
void Door::Close() {
    const std::lock_guard lock(_guard);
    _server.reset();
    _isClosed = true;
    shutdown(_port, SHUT_RDWR);  // the keeper wakes up
}

// ------------------------------------------------------------------------------------------ its keeper

// All guests take turns, so that none can take up all the time. Who has nothing to say or to hear costs nothing.
void Door::Keep() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds aWhile{20};
    constexpr std::chrono::seconds lastWords{1};
    sigset_t broken;  // a line; or who leaves in the middle of a word would end the program
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    // OpenSSL writes to the socket without MSG_NOSIGNAL, which Guest::Hear can pass to send
    // itself. The mask holds for this thread, not for those that already run.
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);
    Clock::time_point later = Clock::now() + aWhile, end = Clock::time_point::max();
    while (!_isAbandoned || (!_guests.empty() && Clock::now() < end)) {
        // Set once, in the first round after the door is abandoned. Guests who are still there
        // then have one second to take what gRPC has said.
        if (_isAbandoned && end == Clock::time_point::max()) end = Clock::now() + lastWords;
        const bool isAwake = !_laterTurns.empty() || _isFull || _isClosed;
        epoll_event events[64];
        // No wait if someone has a turn or may be at the port; 20 milliseconds if something has to
        // be tried again or the door is closed, so that _isAbandoned is noticed; otherwise until
        // something happens.
        const int count = epoll_wait(_events, events, 64,
            !_turns.empty() || _isKnocked ? 0
            : isAwake                     ? aWhile.count()
                                          : -1);
        for (int i = 0; i < count; ++i) {
            Guest* const guest = static_cast<Guest*>(events[i].data.ptr);
            // Has to be remembered, since the port isn't reported again for those who already
            // wait, and LetIn takes only one a round.
            if (!guest) _isKnocked = true;
            // A program that this one starts has all lines for a moment, so that they are heard of after their guest has left.
            if (_guests.contains(guest)) _turns.insert(guest);
        }
        if (Clock::now() >= later) {
            // merge leaves behind those who are in both sets, so the rest has to be cleared.
            _turns.merge(_laterTurns);
            _laterTurns.clear();
            _isKnocked |= std::exchange(_isFull, false);
            later = Clock::now() + aWhile;
        }
        if (_isKnocked) LetIn();
        // The set is swapped for an empty one, so who wants another turn gets it in the next
        // round, after the others and after new events.
        for (Guest* guest : std::exchange(_turns, {})) {
            using enum Guest::Wish;
            const Guest::Wish wish = guest->TakeTurn();
            if (wish == Turn || (wish == ToComeIn && BringIn(*guest))) {
                _turns.insert(guest);
            } else if (wish == TurnLater) {
                _laterTurns.insert(guest);
            } else if (wish != Nothing) {
                // A guest can have been put off earlier and then be woken by an event. Its pointer
                // must not stay behind here once the guest is gone.
                _laterTurns.erase(guest);
                _guests.erase(guest);
            }
        }
    }
    // Done on this thread, while the descriptors are still open.
    _guests.clear();
}

void Door::LetIn() {
    sockaddr_in from{};
    socklen_t size = sizeof from;
    const int line = accept4(_port, reinterpret_cast<sockaddr*>(&from), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
    // EAGAIN means that nobody waits. After other errors, such as too many open files, the rest
    // may still be waiting without a new event, so Keep knocks again within about 20 milliseconds.
    if (line < 0) {
        _isKnocked = false;
        _isFull = errno != EAGAIN;
        return;
    }
    char name[INET_ADDRSTRLEN];
    const std::string machine = inet_ntop(AF_INET, &from.sin_addr, name, sizeof name);
    // Without a share the line is closed at once, before any TLS work. _isKnocked stays set, so
    // the next in the queue has its chance in the next round.
    Visitor::Share share = _visitors.From(machine)->Take(Visitor::Lines);
    if (!share) {
        close(line);
        return;
    }
    constexpr unsigned longestSilence = 30'000;  // milliseconds, for who doesn't take what they are told
    setsockopt(line, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    setsockopt(line, IPPROTO_TCP, TCP_USER_TIMEOUT, &longestSilence, sizeof longestSilence);
    auto guest = std::make_unique<Guest>(line, machine, _visitors, std::move(share), *_tls);
    Watch(_events, line, guest.get());
    _turns.insert(guest.get());
    Guest* const key = guest.get();
    _guests.emplace(key, std::move(guest));
}

// gRPC knows a guest by the name of the line.
bool Door::BringIn(Guest& guest) {
    static std::atomic<int> count = 0;
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0, ends) != 0) return false;
    const std::string name = Format("{0}:{1}-{2}", guest.From, getpid(), ++count);
    sockaddr_un here{.sun_family = AF_UNIX};
    name.copy(here.sun_path + 1, sizeof here.sun_path - 1);  // which begins with 0, and so is no file
    const auto size = socklen_t(offsetof(sockaddr_un, sun_path) + 1 + name.size());
    // Held until gRPC has the connection. While _isClosed is false under this lock, _server is
    // there.
    const std::lock_guard lock(_guard);
    if (_isClosed || bind(ends[0], reinterpret_cast<sockaddr*>(&here), size) != 0) {
        for (const int end : ends) close(end);
        return false;
    }
    // From here on the guest owns this end and closes it.
    guest.ComeIn(ends[0]);
    Watch(_events, ends[0], &guest);
    Server::NewConnectionParameters line;
    line.listener_fd = _port;
    line.fd = ends[1];  // gRPC closes it
    _server->HandleNewConnection(&line);
    return true;
}

}  // namespace Orvanta::Backend
