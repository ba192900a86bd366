#include "account/BackendLink.h"

#include <cstdlib>

#include "account/OVServiceEndpointFactory.h"
#include "account/ServerCertificate.h"
#include "assets/Assets.h"
#include "core/Files.h"

namespace Orvanta {

Task<GrpcChannel> BackendLink::Open() {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    if (region.FrontendAddr.empty()) return OpenOwn();
    const std::string certificate =
        region.FrontendCert.empty() ? "" : Assets().Load<ServerCertificate>(region.FrontendCert)->Text;
    const TaskSource<GrpcChannel> open;
    open.Set(GrpcUtils::GetChannel(region.FrontendAddr, certificate));
    return open;
}

// The one of another game, or one that runs by itself. It may have another address each time that it starts.
static GrpcChannel ChannelTo(const std::string& folder) {
    return GrpcUtils::GetChannel(ReadFile(folder + "/address"), ReadFile(folder + "/certificate.pem"));
}

Task<GrpcChannel> BackendLink::OpenOwn() {
    try {
        if (const char* folder = std::getenv("ORVANTA_BACKEND")) co_return ChannelTo(folder);
        if (!_own || _own->HasEnded()) _own = std::make_shared<LocalBackendProcess>(OwnProgram);
        const std::shared_ptr<LocalBackendProcess> own = _own;
        const auto isReady = [own] { return own->IsReady(); };
        if (!isReady()) co_await Until(isReady);
        co_return GrpcUtils::GetChannel(own->Address(), own->Certificate());
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Unavailable, error.what());
    }
}

}  // namespace Orvanta
