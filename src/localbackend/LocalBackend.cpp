/*
 * Runs a backend within this process and offers it over gRPC. The constructor locks the folder,
 * gets the certificate and server pass, and builds the Service, which opens the accounts, finds a
 * port for its door and starts gRPC behind it. For each call, gRPC asks CreateReactor, which
 * charges the call to the visitor's machine and picks a handler by path. Streams and account calls
 * share the accounts, while content calls get just the offered content.
 */
#include "LocalBackend.h"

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
#include <stdexcept>

#include "assets/OfferedContent.h"
#include "calls/Content.h"
#include "calls/Identity.h"
#include "calls/Orchestrator.h"
#include "core/Text.h"
#include "matches/ServerPass.h"
#include "server/AccountCall.h"
#include "server/Accounts.h"
#include "server/Answer.h"
#include "server/Certificate.h"
#include "server/ContentCall.h"
#include "server/Door.h"
#include "server/MatchAnswer.h"
#include "server/StreamAnswer.h"
#include "server/Streams.h"
#include "server/Visitors.h"
#include "storage/FolderLock.h"
#include "store/Secrets.h"

namespace Orvanta {

using namespace Backend;

// Returns whether the loopback address can be bound at this port. With SO_REUSEADDR, lingering
// connections of a backend that has just ended don't make the port look taken, but a listening
// socket does.
static bool IsFree(int port) {
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_port = htons(uint16_t(port));
    here.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int trial = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), yes = 1;
    setsockopt(trial, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    const bool isFree = bind(trial, reinterpret_cast<sockaddr*>(&here), sizeof here) == 0;
    close(trial);
    return isFree;
}

// Takes all calls, whatever their service.
class LocalBackend::Service final : public grpc::CallbackGenericService {
public:
    Service(const Settings& settings, const Backend::Certificate& certificate, const std::string& serverPass)
        : _content(settings.ContentFolders),
          _accounts(settings.Folder + "/accounts.db", settings.TokenLifetime),
          _visitors(_accounts.Rules()),
          _door(PortFor(settings), !settings.OpenAt.empty(), certificate, _visitors) {
        const std::filesystem::path folder = std::filesystem::absolute(settings.Folder);
        // Once it has had to wait with a long answer, it takes up to 10 seconds to end. So it only does with the program.
        static const bool isThere = (grpc_init(), true);
        static_cast<void>(isThere);
        _accounts.Use({.Program = settings.ServerProgram,
            .Address = Format("https://127.0.0.1:{0}", Port()),
            .Certificate = folder / "certificate.pem",
            .OpenAt = settings.OpenAt,
            .Folder = folder / "servers",
            .Pass = HashOf(serverPass)});
        // Comes last, because calls can arrive as soon as the door leads to gRPC, and they need
        // what the accounts were given above.
        LetIn(settings);
    }
    // Shutdown waits for open calls and cancels those left after a second. So the door closes
    // first, and streams and waiting calls are told to end before that second begins.
    ~Service() override {
        _door.Close();
        _streams.End();
        _accounts.StopWaiting();
        _server->Shutdown(std::chrono::system_clock::now() + std::chrono::seconds(1));
    }
    int Port() const { return _door.Port(); }

private:
    // Game servers whose backend has ended look for the next one where that was.
    int PortFor(const Settings& settings) {
        // A port from the settings wins. Otherwise, with 7001 and 7002 wanted and 7001 taken, this
        // returns 7002. If none is free it returns 0, and Port() tells which one the door got.
        if (settings.Port) return settings.Port;
        const std::vector<int> wanted = _accounts.WantedPorts();
        const auto free = std::ranges::find_if(wanted, IsFree);
        return free == wanted.end() ? 0 : *free;
    }
    void LetIn(const Settings& settings) {
        grpc::ServerBuilder builder;
        // gRPC listens on no port itself here. It gets connected sockets through this acceptor,
        // which must be added before BuildAndStart and goes to the door once the server runs.
        auto server = builder.experimental().AddExternalConnectionAcceptor(
            grpc::ServerBuilder::experimental_type::ExternalConnectionType::FROM_FD,
            grpc::InsecureServerCredentials());
        constexpr int largestMessage = 1024 * 1024;  // the file of a map
        builder.SetMaxReceiveMessageSize(largestMessage);
        builder.AddChannelArgument(
            GRPC_ARG_HTTP2_MIN_RECV_PING_INTERVAL_WITHOUT_DATA_MS, int(settings.PingInterval.count()));
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
        EndThoseWhoDoNothing(builder);
        builder.RegisterCallbackGenericService(this);
        _server = builder.BuildAndStart();
        if (!_server) throw std::runtime_error("gRPC can't start a server");
        _door.LeadTo(std::move(server));
    }

    // A game has one connection, and on it always its presence.
    static void EndThoseWhoDoNothing(grpc::ServerBuilder& builder) {
        constexpr int longestGreeting = 10'000, longestSilence = 5 * 60'000;  // milliseconds
        constexpr int mostCalls = 100;                                        // more wait at the client
        grpc::ResourceQuota memory;
        memory.Resize(200 << 20);
        builder.SetResourceQuota(memory);
        // A machine without power or network doesn't hang up. Its player seems to be there until this finds out.
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_TIME_MS, 20'000);
        // A dead machine is noticed after about 30 seconds: 20 without data until the ping, then
        // 10 without an answer.
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_TIMEOUT_MS, 10'000);
        builder.AddChannelArgument(GRPC_ARG_SERVER_HANDSHAKE_TIMEOUT_MS, longestGreeting);
        // A connection counts as idle only while it has no calls, so an open presence stream keeps
        // it past the five minutes.
        builder.AddChannelArgument(GRPC_ARG_MAX_CONNECTION_IDLE_MS, longestSilence);
        builder.AddChannelArgument(GRPC_ARG_MAX_CONCURRENT_STREAMS, mostCalls);
        // What a client may say ahead of what has been heard would grow to megabytes, for each stream.
        constexpr int mostAhead = 256 * 1024;
        builder.AddChannelArgument(GRPC_ARG_HTTP2_STREAM_LOOKAHEAD_BYTES, mostAhead);
        // The probe would resize the window to the measured bandwidth, whatever the limit above.
        builder.AddChannelArgument(GRPC_ARG_HTTP2_BDP_PROBE, 0);
    }

    grpc::ServerGenericBidiReactor* CreateReactor(grpc::GenericCallbackServerContext* context) override {
        const std::string& path = context->method();
        const std::shared_ptr<Visitor> visitor = _visitors.From(MachineOf(*context));
        // Takes the place before looking at the path, so calls to unknown paths count as well.
        Visit visit{.By = visitor, .Place = visitor->Take(Visitor::Calls)};
        const WorkFor work(*visitor);
        if (!visit.Place)
            return new RefusedCall(
                {grpc::StatusCode::RESOURCE_EXHAUSTED, "too much comes from there at once"});
        if (StreamAnswer::To(path) || path == Calls::Orchestrator::ReportDedicatedServerLifecycle.Path)
            return _streams.Open(_accounts, *context, std::move(visit));
        if (path == Calls::Identity::SignIn.Path || Answer::To(path) || MatchAnswer::To(path))
            return new AccountCall(_accounts, *context, std::move(visit));
        if (path == Calls::Content::Fetch.Path) return new ContentCall(_content, std::move(visit));
        return CallbackGenericService::CreateReactor(context);  // says Unimplemented
    }

    // Members are built in this order: the visitors need the rules of the accounts, and the door
    // needs the visitors and a port, which PortFor finds through the accounts.
    const OfferedContent _content;
    Accounts _accounts;
    Visitors _visitors;
    Streams _streams;
    Door _door;
    std::unique_ptr<grpc::Server> _server;
};

LocalBackend::LocalBackend(const Settings& settings) {
    const FolderLock alone(settings.Folder);  // two games may start for the first time together
    const Backend::Certificate certificate = Backend::Certificate::In(settings.Folder);
    _certificate = certificate.Text;
    _service =
        std::make_unique<Service>(settings, certificate, ServerPassIn(settings.Folder, certificate.Text));
    _address = Format("https://127.0.0.1:{0}", _service->Port());
}

// Defined here because deleting the Service needs its complete type, which the header doesn't
// have.
LocalBackend::~LocalBackend() = default;

}  // namespace Orvanta
