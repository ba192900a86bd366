#include "account/BackendLink.h"

#include <algorithm>

#include "account/OVServiceEndpointFactory.h"
#include "account/ServerCertificate.h"
#include "assets/Assets.h"
#include "backend/KnownServers.h"
#include "core/Clock.h"
#include "core/Log.h"

namespace Orvanta {

void BackendLink::TakeFrom(std::vector<std::string>& arguments) {
    IsOpenToOthers = std::erase(arguments, "--open") > 0;
    const auto server = std::ranges::find(arguments, "--backend");
    if (server == arguments.end()) return;
    if (server + 1 == arguments.end())
        throw std::runtime_error("--backend needs an address like 192.168.0.7");
    OVServiceEndpointFactory::SetHomeServer(server[1]);
    arguments.erase(server, server + 2);
}

bool BackendLink::IsOwn() {
    return OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr.empty();
}

Task<GrpcChannel> BackendLink::Open() {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    if (IsOwn()) return OpenOwn();
    if (!OVServiceEndpointFactory::HomeServer().empty()) return OpenHomeServer();
    const std::string certificate =
        region.FrontendCert.empty() ? "" : Assets().Load<ServerCertificate>(region.FrontendCert)->Text;
    const TaskSource<GrpcChannel> open;
    open.Set(GrpcUtils::GetChannel(region.FrontendAddr, certificate));
    return open;
}

Task<GrpcChannel> BackendLink::OpenHomeServer() {
    const std::string& address = OVServiceEndpointFactory::HomeServer();
    const std::string certificate = KnownServers::CertificateOf(address);
    if (certificate.empty())
        throw RpcError(StatusCode::FailedPrecondition, "the player hasn't said that he trusts this server");
    co_return GrpcUtils::GetChannel(address, certificate, KnownServers::NameInCertificates);
}

Task<GrpcChannel> BackendLink::OpenOwn() {
    try {
        if (!_own || _own->HasEnded())
            _own = std::make_shared<LocalBackendProcess>(OwnProgram, IsOpenToOthers);
        const std::shared_ptr<LocalBackendProcess> own = _own;
        const auto isReady = [own] { return own->IsReady(); };
        if (!isReady()) co_await Until(isReady);
        co_return GrpcUtils::GetChannel(own->Address(), own->Certificate());
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Unavailable, error.what());
    }
}

// Calls to one that dies break a moment before it has ended. Who asked again at once would ask the dead.
Task<> BackendLink::StayUntilGone(std::shared_ptr<LocalBackendProcess> own) {
    const double latest = Time().UnscaledNow() + 1;  // second; it may live, and only refuse
    const auto isOver = [=] { return own->HasEnded() || Time().UnscaledNow() > latest; };
    co_await Until(isOver);
}

// It answers within milliseconds, or it hangs and never will. The next one starts when this one is gone: two may not write into
// one folder. A machine that has slept wakes up in the middle of a wait, so there are two, and an answer has time to arrive.
Task<> BackendLink::EndIfSilent(std::shared_ptr<LocalBackendProcess> own, CancelToken answered) {
    constexpr double patience = 5;  // seconds, twice
    for (int wait = 0; wait < 2; ++wait) co_await UnscaledDelay(patience, answered);
    ConsoleLog(LogLevel::Error, "The local backend doesn't answer, so another one takes its place");
    own->Kill();
}

}  // namespace Orvanta
