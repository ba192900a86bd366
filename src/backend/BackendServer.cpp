#include "BackendServer.h"

#include <arpa/inet.h>
#include <grpc/grpc.h>
#include <grpcpp/resource_quota.h>
#include <grpcpp/security/server_credentials.h>
#include <grpcpp/server.h>
#include <grpcpp/server_builder.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <mutex>
#include <stdexcept>

#include "assets/OfferedContent.h"
#include "calls/Content.h"
#include "calls/Identity.h"
#include "calls/Orchestrator.h"
#include "core/Text.h"
#include "matches/ServerPass.h"
#include "server/AccountCall.h"
#include "server/CallDispatcher.h"
#include "server/CallHandler.h"
#include "server/Certificate.h"
#include "server/ClientQuota.h"
#include "server/ContentCall.h"
#include "server/MatchHandler.h"
#include "server/StreamHandler.h"
#include "server/Streams.h"
#include "server/TlsListener.h"
#include "storage/FolderLock.h"
#include "store/Secrets.h"

namespace Orvanta {

using namespace Backend;

static bool IsPortFree(int port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int probe = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // With this option, a port counts as free even if its last connections were closed only a moment ago.
    // TlsListener sets the same option, so it can use such a port.
    constexpr int isEnabled = 1;
    setsockopt(probe, SOL_SOCKET, SO_REUSEADDR, &isEnabled, sizeof isEnabled);
    const bool isFree = bind(probe, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
    close(probe);
    return isFree;
}

// Receives the calls of all gRPC services.
class BackendServer::Service final : public grpc::CallbackGenericService {
public:
    Service(const Settings& settings, const Backend::Certificate& certificate, const std::string& serverPass)
        : _content(settings.ContentFolders),
          _dispatcher(settings.Folder + "/accounts.db", settings.TokenLifetime),
          _quotas(_dispatcher.Rules()),
          _listener(PortFor(settings), !settings.OpenAt.empty(), certificate, _quotas) {
        const std::filesystem::path folder = std::filesystem::absolute(settings.Folder);
        // Keeps gRPC initialised until the program ends. Otherwise, gRPC would shut down whenever nothing
        // uses it, which can take up to 10 seconds.
        static std::once_flag hasInitialised;
        std::call_once(hasInitialised, grpc_init);
        _dispatcher.ConfigureGameServers({.Program = settings.ServerProgram,
            .BackendAddress = Format("https://127.0.0.1:{0}", Port()),
            .BackendCertificate = folder / "certificate.pem",
            .OpenAt = settings.OpenAt,
            .Folder = folder / "servers",
            .PassHash = HashOf(serverPass)});
        StartServer(settings);
    }
    ~Service() override {
        _listener.StopAccepting();
        _streams.EndAll();
        _dispatcher.StopWaiting();
        _server->Shutdown(std::chrono::system_clock::now() + std::chrono::seconds(1));
    }
    int Port() const { return _listener.Port(); }

private:
    // Returns the configured port, if there is one. Otherwise, a restarted backend should get its previous
    // port again, because the game servers of running matches still call that port. If there are no such
    // matches, or if another program uses the port now, returns 0, which stands for any free port.
    int PortFor(const Settings& settings) {
        if (settings.Port) return settings.Port;
        constexpr int anyPort = 0;
        const std::vector<int> expectedPorts = _dispatcher.ExpectedPorts();
        const auto freePort = std::ranges::find_if(expectedPorts, IsPortFree);
        return freePort == expectedPorts.end() ? anyPort : *freePort;
    }
    void StartServer(const Settings& settings) {
        grpc::ServerBuilder builder;
        auto acceptor = builder.experimental().AddExternalConnectionAcceptor(
            grpc::ServerBuilder::experimental_type::ExternalConnectionType::FROM_FD,
            grpc::InsecureServerCredentials());
        constexpr int maxMessageSize = 1024 * 1024;  // bytes, for uploads of map files
        builder.SetMaxReceiveMessageSize(maxMessageSize);
        builder.AddChannelArgument(
            GRPC_ARG_HTTP2_MIN_RECV_PING_INTERVAL_WITHOUT_DATA_MS, int(settings.PingInterval.count()));
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
        SetLimits(builder);
        builder.RegisterCallbackGenericService(this);
        _server = builder.BuildAndStart();
        if (!_server) throw std::runtime_error("gRPC can't start a server");
        _listener.Start(std::move(acceptor));
    }

    // Limits the memory and the number of concurrent calls, and closes idle connections. A signed-in player's
    // connection doesn't count as idle, because the session stream is open on it.
    static void SetLimits(grpc::ServerBuilder& builder) {
        constexpr size_t memoryLimit = 200 << 20;  // bytes
        // In milliseconds.
        constexpr int handshakeTimeout = 10'000, idleTimeout = 5 * 60'000;
        constexpr int keepaliveInterval = 20'000, keepaliveTimeout = 10'000;
        constexpr int maxCalls = 100;  // per connection; clients queue further ones
        grpc::ResourceQuota memory;
        memory.Resize(memoryLimit);
        builder.SetResourceQuota(memory);
        // Disconnects clients that have lost power or network. Otherwise, their streams would stay open.
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_TIME_MS, keepaliveInterval);
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_TIMEOUT_MS, keepaliveTimeout);
        builder.AddChannelArgument(GRPC_ARG_SERVER_HANDSHAKE_TIMEOUT_MS, handshakeTimeout);
        builder.AddChannelArgument(GRPC_ARG_MAX_CONNECTION_IDLE_MS, idleTimeout);
        builder.AddChannelArgument(GRPC_ARG_MAX_CONCURRENT_STREAMS, maxCalls);
        // Keeps the flow-control window at a fixed size. Otherwise, gRPC would let it grow to megabytes for
        // each stream.
        constexpr int windowSize = 256 * 1024;  // bytes
        builder.AddChannelArgument(GRPC_ARG_HTTP2_STREAM_LOOKAHEAD_BYTES, windowSize);
        builder.AddChannelArgument(GRPC_ARG_HTTP2_BDP_PROBE, 0);
    }

    // Called by gRPC for each new call or stream. Returns its handler, which deletes itself at the end.
    grpc::ServerGenericBidiReactor* CreateReactor(grpc::GenericCallbackServerContext* context) override {
        const std::string& path = context->method();
        const std::shared_ptr<ClientQuota> quota = _quotas.For(ClientAddressOf(*context));
        CallReservation reservation{.Quota = quota, .Slot = quota->Reserve(ClientQuota::Calls)};
        const ScopedCpuTimeCharge charge(*quota);
        if (!reservation.Slot)
            return new RefusedCall(
                {grpc::StatusCode::RESOURCE_EXHAUSTED, "too many calls from this address are in progress"});
        const bool isStream =
            StreamHandler::Find(path) || path == Calls::Orchestrator::ReportDedicatedServerLifecycle.Path;
        if (isStream) return _streams.Open(_dispatcher, *context, std::move(reservation));
        const bool isUnaryCall =
            path == Calls::Identity::SignIn.Path || CallHandler::Find(path) || MatchHandler::Find(path);
        if (isUnaryCall) return new AccountCall(_dispatcher, *context, std::move(reservation));
        if (path == Calls::Content::Fetch.Path) return new ContentCall(_content, std::move(reservation));
        return CallbackGenericService::CreateReactor(context);  // returns Unimplemented
    }

    const OfferedContent _content;
    CallDispatcher _dispatcher;
    ClientQuotas _quotas;
    Streams _streams;
    TlsListener _listener;
    std::unique_ptr<grpc::Server> _server;
};

BackendServer::BackendServer(const Settings& settings) {
    // Without the lock, two processes could create the certificate and the game servers' pass at once.
    const FolderLock lock(settings.Folder);
    const Backend::Certificate certificate = Backend::Certificate::LoadOrCreate(settings.Folder);
    _certificate = certificate.Text;
    const std::string serverPass = LoadOrCreateServerPass(settings.Folder, certificate.Text);
    _service = std::make_unique<Service>(settings, certificate, serverPass);
    _address = Format("https://127.0.0.1:{0}", _service->Port());
}

BackendServer::~BackendServer() = default;

}  // namespace Orvanta
