#include "server/TlsListener.h"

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

#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta::Backend {

namespace {

constexpr int yes = 1;  // enables a socket option

// Opens the socket on which clients connect.
int Listen(int port, bool acceptsRemoteClients) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    address.sin_addr.s_addr = htonl(acceptsRemoteClients ? INADDR_ANY : INADDR_LOOPBACK);
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (listener < 0) throw std::system_error(errno, std::generic_category(), "can't create a socket");
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 &&
        listen(listener, SOMAXCONN) == 0)
        return listener;
    const int error = errno;
    close(listener);
    throw std::system_error(error, std::generic_category(), Format("can't listen at port {0}", port));
}

// Called by OpenSSL with the protocols that the client offers (ALPN). Selects HTTP/2, which gRPC needs.
int ChooseHttp2(SSL*, const uint8_t** chosen, uint8_t* size, const uint8_t* offered, unsigned count, void*) {
    static constexpr uint8_t http2[] = {2, 'h', '2'};
    const int found =
        SSL_select_next_proto(const_cast<uint8_t**>(chosen), size, http2, sizeof http2, offered, count);
    return found == OPENSSL_NPN_NEGOTIATED ? SSL_TLSEXT_ERR_OK : SSL_TLSEXT_ERR_ALERT_FATAL;
}

SSL_CTX* CreateTlsContext(const Certificate& certificate) {
    SSL_CTX* tls = SSL_CTX_new(TLS_server_method());
    SSL_CTX_set_min_proto_version(tls, TLS1_2_VERSION);
    // Disables renegotiations, which would cost CPU time, and stored sessions, which would need memory.
    SSL_CTX_set_options(tls, SSL_OP_NO_RENEGOTIATION);
    SSL_CTX_set_session_cache_mode(tls, SSL_SESS_CACHE_OFF);
    // Lets SSL_write send only a part of the data. The rest may be at another address in the next call. Also
    // frees the buffers of idle connections.
    SSL_CTX_set_mode(
        tls, SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER | SSL_MODE_RELEASE_BUFFERS);
    SSL_CTX_set_alpn_select_cb(tls, &ChooseHttp2, nullptr);
    certificate.UseIn(*tls);
    return tls;
}

// Makes `epoll` report events of the socket, each with a pointer to its connection. The pointer is null for
// the socket on which clients connect.
void Watch(int epoll, int socket, ClientConnection* connection) {
    epoll_event event{};
    event.events = EPOLLIN | EPOLLOUT | EPOLLRDHUP | EPOLLET;
    event.data.ptr = connection;
    epoll_ctl(epoll, EPOLL_CTL_ADD, socket, &event);
}

}  // namespace

TlsListener::TlsListener(
    int port, bool acceptsRemoteClients, const Certificate& certificate, ClientQuotas& quotas)
    : _socket(Listen(port, acceptsRemoteClients)),
      _epoll(epoll_create1(EPOLL_CLOEXEC)),
      _tls(CreateTlsContext(certificate), &SSL_CTX_free),
      _quotas(quotas) {
    constexpr ClientConnection* noConnection = nullptr;
    Watch(_epoll, _socket, noConnection);
}

TlsListener::~TlsListener() {
    StopAccepting();
    _isStopping = true;
    if (_thread.joinable()) _thread.join();
    close(_epoll);
    close(_socket);
}

int TlsListener::Port() const {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    return ntohs(address.sin_port);
}

void TlsListener::Start(std::unique_ptr<GrpcAcceptor> acceptor) {
    _acceptor = std::move(acceptor);
    _thread = std::thread([this] { Run(); });
}

void TlsListener::StopAccepting() {
    const std::lock_guard lock(_guard);
    _acceptor.reset();
    _hasStoppedAccepting = true;
    shutdown(_socket, SHUT_RDWR);  // wakes the thread up
}

// -------------------------------------------------------------------------------- the listener's thread

static constexpr std::chrono::milliseconds pauseLength{20};

// Without this, writing to a closed connection would end the program.
static void BlockSigpipe() {
    sigset_t blocked;
    sigemptyset(&blocked);
    sigaddset(&blocked, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &blocked, nullptr);
}

void TlsListener::Run() {
    BlockSigpipe();
    while (!_isStopping) ProcessEvents();
    // The listener is being destroyed. Sends pending data for up to a second.
    const Clock::time_point deadline = Clock::now() + std::chrono::seconds(1);
    while (!_connections.empty() && Clock::now() < deadline) ProcessEvents();
    _connections.clear();
}

void TlsListener::ProcessEvents() {
    WaitForEvents();
    if (Clock::now() >= _pauseEnd) {
        ResumePostponed();
        _pauseEnd = Clock::now() + pauseLength;
    }
    if (_mayAccept) Accept();
    ProcessReady();
}

// Returns how long the thread may wait for events, in milliseconds.
int TlsListener::EventTimeout() const {
    constexpr int noWait = 0, noTimeout = -1;
    const bool isBusy = !_ready.empty() || _mayAccept;
    if (isBusy) return noWait;
    const bool hasPostponedWork = !_postponed.empty() || _mustRetryAcceptLater;
    // After StopAccepting, no event wakes the thread when the destructor sets `_isStopping`. So the thread
    // must check that regularly.
    if (hasPostponedWork || _hasStoppedAccepting) return int(pauseLength.count());
    return noTimeout;
}

void TlsListener::WaitForEvents() {
    constexpr int maxEvents = 64;
    epoll_event events[maxEvents];
    const int count = epoll_wait(_epoll, events, maxEvents, EventTimeout());
    for (int i = 0; i < count; ++i) {
        ClientConnection* const connection = static_cast<ClientConnection*>(events[i].data.ptr);
        const bool isNewClient = !connection;  // the event is from `_socket`, which has no connection
        if (isNewClient) {
            _mayAccept = true;
            continue;
        }
        // Ignores events of deleted connections. Such events can occur while a game server is being started,
        // because the new process has copies of all sockets until it calls exec.
        if (_connections.contains(connection)) _ready.insert(connection);
    }
}

void TlsListener::ResumePostponed() {
    _ready.merge(_postponed);
    _postponed.clear();
    if (_mustRetryAcceptLater) _mayAccept = true;
    _mustRetryAcceptLater = false;
}

// Processes all ready connections in turn, a little at a time, so that none can starve the others.
void TlsListener::ProcessReady() {
    using enum ClientConnection::Next;
    for (ClientConnection* connection : std::exchange(_ready, {})) {
        ClientConnection::Next next = connection->Process();
        if (next == Connect) next = ConnectToGrpc(*connection) ? Process : Close;
        if (next == Process) _ready.insert(connection);
        if (next == ProcessLater) _postponed.insert(connection);
        if (next == Close) CloseConnection(*connection);
    }
}

void TlsListener::CloseConnection(ClientConnection& connection) {
    if (!connection.Rejection().empty()) LogRejection(connection.Address, connection.Rejection());
    _postponed.erase(&connection);
    _connections.erase(&connection);
}

void TlsListener::Accept() {
    sockaddr_in client{};
    socklen_t size = sizeof client;
    const int socket =
        accept4(_socket, reinterpret_cast<sockaddr*>(&client), &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) {
        _mayAccept = false;
        _mustRetryAcceptLater = errno != EAGAIN;  // EAGAIN: no client is waiting
        return;
    }
    char buffer[INET_ADDRSTRLEN];
    const std::string address = inet_ntop(AF_INET, &client.sin_addr, buffer, sizeof buffer);
    ClientQuota::Reservation reservation = _quotas.For(address)->Reserve(ClientQuota::Connections);
    if (!reservation) {
        close(socket);
        LogRejection(address, "too many connections");
        return;
    }
    AddConnection(socket, address, std::move(reservation));
}

void TlsListener::AddConnection(
    int socket, const std::string& address, ClientQuota::Reservation reservation) {
    constexpr unsigned timeout = 30'000;  // milliseconds, for clients that don't acknowledge data
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    setsockopt(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, &timeout, sizeof timeout);
    auto connection =
        std::make_unique<ClientConnection>(socket, address, _quotas, std::move(reservation), *_tls);
    Watch(_epoll, socket, connection.get());
    _ready.insert(connection.get());
    _connections.emplace(connection.get(), std::move(connection));
}

// Logs why a connection was rejected, which helps to find mistakes in the settings of a reverse proxy. Limits
// the number of log lines, so that attackers can't fill the disk.
void TlsListener::LogRejection(const std::string& address, const std::string& reason) {
    constexpr std::chrono::hours period{1};
    constexpr int maxPerAddress = 10, maxInTotal = 100;
    const Moment now = Now();
    if (_loggedRejections.CountWithin(period, now, address) >= maxPerAddress ||
        _loggedRejections.CountWithin(period, now) >= maxInTotal)
        return;
    _loggedRejections.Add(address, now);
    ConsoleLog(LogLevel::Warning, Format("Rejected the connection of {0}: {1}", address, reason));
}

// Gives the socket an abstract name, which isn't a file. Returns false if that fails.
static bool BindToName(int socket, const std::string& name) {
    sockaddr_un address{.sun_family = AF_UNIX};
    name.copy(address.sun_path + 1, sizeof address.sun_path - 1);  // an abstract name begins with a zero byte
    const auto size = socklen_t(offsetof(sockaddr_un, sun_path) + 1 + name.size());
    return bind(socket, reinterpret_cast<sockaddr*>(&address), size) == 0;
}

// Connects the client to gRPC through a pair of local sockets. Returns false after StopAccepting, or if the
// limit of open sockets is reached.
bool TlsListener::ConnectToGrpc(ClientConnection& connection) {
    static std::atomic<int> count = 0;
    int sockets[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0, sockets) != 0) return false;
    const int ownSocket = sockets[0], grpcSocket = sockets[1];
    // For gRPC, this name is the address of the client. PeerAddressOf reads the IP address from it.
    const std::string name = Format("{0}:{1}-{2}", connection.Address, getpid(), ++count);
    const std::lock_guard lock(_guard);
    if (_hasStoppedAccepting || !BindToName(ownSocket, name)) {
        for (const int socket : sockets) close(socket);
        return false;
    }
    connection.UseGrpcSocket(ownSocket);
    Watch(_epoll, ownSocket, &connection);
    GrpcAcceptor::NewConnectionParameters parameters;
    parameters.listener_fd = _socket;  // the socket that has accepted the client
    parameters.fd = grpcSocket;        // gRPC closes it
    _acceptor->HandleNewConnection(&parameters);
    return true;
}

}  // namespace Orvanta::Backend
