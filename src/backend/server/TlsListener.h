#pragma once

#include <grpcpp/server_builder.h>
#include <openssl/ssl.h>

#include <atomic>
#include <chrono>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <thread>

#include "rules/RecentEvents.h"
#include "server/Certificate.h"
#include "server/ClientConnection.h"
#include "server/ClientQuota.h"

namespace Orvanta::Backend {

// Accepts TLS connections and relays them to gRPC, each through a ClientConnection. gRPC could listen itself,
// but it has no limits per client: a single client could use up all file descriptors or all memory.
class TlsListener {
public:
    // Listens on all interfaces if `acceptsRemoteClients` is set, and otherwise only on the loopback
    // interface. If `port` is 0, listens at any free port. Throws std::system_error if the port is taken.
    TlsListener(int port, bool acceptsRemoteClients, const Certificate& certificate, ClientQuotas& quotas);
    // Sends pending data for up to a second, until all connections are closed. Shut down gRPC's server first,
    // because that closes them.
    ~TlsListener();
    TlsListener(const TlsListener&) = delete;

    int Port() const;

    using GrpcAcceptor = grpc::experimental::ExternalConnectionAcceptor;
    void Start(std::unique_ptr<GrpcAcceptor> acceptor);
    void StopAccepting();  // open connections stay

private:
    using Clock = std::chrono::steady_clock;
    void Run();
    void ProcessEvents();
    int EventTimeout() const;
    void WaitForEvents();
    void ResumePostponed();
    void ProcessReady();
    void CloseConnection(ClientConnection& connection);
    void Accept();
    void AddConnection(int socket, const std::string& address, ClientQuota::Reservation reservation);
    bool ConnectToGrpc(ClientConnection& connection);
    void LogRejection(const std::string& address, const std::string& reason);

    const int _socket, _epoll;
    const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> _tls;
    ClientQuotas& _quotas;
    std::mutex _guard;
    std::unique_ptr<GrpcAcceptor> _acceptor;  // null after StopAccepting
    std::atomic<bool> _hasStoppedAccepting = false;
    std::atomic<bool> _isStopping = false;  // being destroyed
    std::thread _thread;

    // --- used only by _thread
    std::map<ClientConnection*, std::unique_ptr<ClientConnection>> _connections;
    std::set<ClientConnection*> _ready, _postponed;  // to be processed now, and after _pauseEnd
    Clock::time_point _pauseEnd;
    bool _mayAccept = false;  // new connections may be waiting for Accept
    // True if accepting a connection has failed, for example for lack of file descriptors. The next attempt
    // is after a pause.
    bool _mustRetryAcceptLater = false;
    RecentEvents _loggedRejections;  // by address
};

}  // namespace Orvanta::Backend
