#include "LocalBackend.h"

#include <arpa/inet.h>
#include <grpcpp/security/server_credentials.h>
#include <grpcpp/server.h>
#include <grpcpp/server_builder.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "calls/Identity.h"
#include "calls/Orchestrator.h"
#include "core/Text.h"
#include "matches/ServerPass.h"
#include "server/AccountCall.h"
#include "server/Accounts.h"
#include "server/Answer.h"
#include "server/Certificate.h"
#include "server/MatchAnswer.h"
#include "server/Secrets.h"
#include "server/StreamAnswer.h"
#include "server/Streams.h"
#include "storage/FolderLock.h"

namespace Orvanta {

using namespace Backend;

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
    int Port = 0;

    Service(const Settings& settings, const Backend::Certificate& certificate, const std::string& serverPass)
        : _accounts(settings.Folder + "/accounts.db", settings.TokenLifetime) {
        Listen(settings, certificate);
        const std::filesystem::path folder = std::filesystem::absolute(settings.Folder);
        _accounts.Use({.Program = settings.ServerProgram,
            .Address = Format("https://127.0.0.1:{0}", Port),
            .Certificate = folder / "certificate.pem",
            .OpenAt = settings.OpenAt,
            .Folder = folder / "servers",
            .Pass = HashOf(serverPass)});
    }
    ~Service() override {
        _streams.End();
        _server->Shutdown(std::chrono::system_clock::now() + std::chrono::seconds(1));
    }

private:
    // Game servers whose backend has ended look for the next one where that was.
    int PortFor(const Settings& settings) {
        if (settings.Port) return settings.Port;
        const std::vector<int> wanted = _accounts.WantedPorts();
        const auto free = std::ranges::find_if(wanted, IsFree);
        return free == wanted.end() ? 0 : *free;
    }
    void Listen(const Settings& settings, const Backend::Certificate& certificate) {
        grpc::SslServerCredentialsOptions tls;
        tls.pem_key_cert_pairs = {{certificate.Key, certificate.Text}};
        grpc::ServerBuilder builder;
        const char* reach = settings.OpenAt.empty() ? "127.0.0.1" : "0.0.0.0";
        builder.AddListeningPort(
            Format("{0}:{1}", reach, PortFor(settings)), grpc::SslServerCredentials(tls), &Port);
        constexpr int largestMessage = 1024 * 1024;  // the file of a map
        builder.SetMaxReceiveMessageSize(largestMessage);
        builder.AddChannelArgument(GRPC_ARG_ALLOW_REUSEPORT, 0);  // or two backends could have one port
        builder.AddChannelArgument(
            GRPC_ARG_HTTP2_MIN_RECV_PING_INTERVAL_WITHOUT_DATA_MS, int(settings.PingInterval.count()));
        builder.AddChannelArgument(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
        builder.RegisterCallbackGenericService(this);
        _server = builder.BuildAndStart();
        if (!_server || Port == 0)
            throw std::runtime_error(Format("can't listen at 127.0.0.1:{0}: is it in use?", settings.Port));
    }

    grpc::ServerGenericBidiReactor* CreateReactor(grpc::GenericCallbackServerContext* context) override {
        const std::string& path = context->method();
        if (StreamAnswer::To(path) || path == Calls::Orchestrator::ReportDedicatedServerLifecycle.Path)
            return _streams.Open(_accounts, *context);
        if (path == Calls::Identity::SignIn.Path || Answer::To(path) || MatchAnswer::To(path))
            return new AccountCall(_accounts, *context);
        return CallbackGenericService::CreateReactor(context);  // says Unimplemented
    }

    Accounts _accounts;
    Streams _streams;
    std::unique_ptr<grpc::Server> _server;
};

LocalBackend::LocalBackend(const Settings& settings) {
    const FolderLock alone(settings.Folder);  // two games may start for the first time together
    const Backend::Certificate certificate = Backend::Certificate::In(settings.Folder);
    _certificate = certificate.Text;
    _service =
        std::make_unique<Service>(settings, certificate, ServerPassIn(settings.Folder, certificate.Text));
    _address = Format("https://127.0.0.1:{0}", _service->Port);
}

LocalBackend::~LocalBackend() = default;

}  // namespace Orvanta
