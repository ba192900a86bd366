#include "account/BackendLink.h"

#include <algorithm>

#include "account/OVServiceEndpointFactory.h"
#include "account/ServerCertificate.h"
#include "assets/Assets.h"
#include "connection/KnownServers.h"
#include "core/Clock.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta {

void BackendLink::TakeOptions(std::vector<std::string>& arguments) {
    IsOpenToOthers = std::erase(arguments, "--open") > 0;
    const auto option = std::ranges::find(arguments, "--backend");
    if (option == arguments.end()) return;
    const auto address = option + 1;
    if (address == arguments.end()) throw std::runtime_error("--backend needs an address like 192.168.0.7");
    OVServiceEndpointFactory::SetHomeServer(*address);
    arguments.erase(option, address + 1);
}

Task<BackendLink::ResponsePtr> BackendLink::CallUntyped(const char* path, RequestPtr request,
    const Message& responsePrototype, CallHeaders headers, CancelToken cancel, CancelToken otherCancel) {
    constexpr double timeout = 30;  // seconds, including the second attempt
    const CancelSource lifetime;    // cancels CallWithRetry when this coroutine ends
    const Task<ResponsePtr> response =
        CallWithRetry(path, std::move(request), responsePrototype, std::move(headers), lifetime.Token());
    const Task<> timeLimit = UnscaledDelay(timeout);
    const Task<size_t> responseOrTimeout = FirstOf(response, timeLimit, cancel);
    co_await Cancellable(responseOrTimeout, otherCancel);  // FirstOf accepts only one cancel token
    constexpr size_t indexOfTimeLimit = 1;
    const bool hasTimedOut = responseOrTimeout.Result() == indexOfTimeLimit;
    if (hasTimedOut) throw RpcError(StatusCode::DeadlineExceeded, "the backend hasn't responded in time");
    co_return co_await response;
}

Task<BackendLink::ResponsePtr> BackendLink::CallWithRetry(const char* path, RequestPtr request,
    const Message& responsePrototype, CallHeaders headers, CancelToken cancel) {
    // With this id, the backend recognises a repeated call, so that it doesn't pay or grant anything twice.
    headers.emplace_back("call-id", ToText(Guid::New()));
    bool wasConnected = false;  // whether the backend was connected when the call began
    try {
        const Task<GrpcChannel> opening = Open();
        const GrpcChannel channel = co_await opening;
        wasConnected = channel.IsConnected();  // Open doesn't wait until the channel is connected
        const Task<ResponsePtr> firstAttempt =
            CallOnce(channel, path, request, responsePrototype, headers, cancel);
        co_return co_await firstAttempt;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::Unavailable) throw;
        // A remote backend that wasn't connected before the call is probably down, and not just restarting.
        const bool isProbablyDown = !OwnBackend() && !wasConnected;
        if (isProbablyDown) throw;
    }
    const Task<> pause = WaitBeforeRetry(cancel);
    co_await pause;
    const Task<GrpcChannel> opening = Open();  // starts the game's own backend again if it has ended
    const GrpcChannel channel = co_await opening;
    const Task<ResponsePtr> secondAttempt =
        CallOnce(channel, path, request, responsePrototype, headers, cancel);
    co_return co_await secondAttempt;
}

// Waits before the second attempt of a call: for the process of the game's own backend to end, or for a
// remote backend to restart.
Task<> BackendLink::WaitBeforeRetry(CancelToken cancel) const {
    constexpr double restartTime = 4;  // seconds that a remote backend may need to restart
    const std::shared_ptr<BackendProcess> ownBackend = OwnBackend();
    return ownBackend ? WaitForEnd(ownBackend) : UnscaledDelay(restartTime, cancel);
}

Task<BackendLink::ResponsePtr> BackendLink::CallOnce(GrpcChannel channel, const char* path,
    RequestPtr request, const Message& responsePrototype, CallHeaders headers, CancelToken cancel) {
    const CancelSource lifetime;  // cancels the call when this coroutine ends, also after an error
    // Each attempt has its own response object, because gRPC may still write into the object of the first
    // attempt.
    const ResponsePtr response(responsePrototype.New());
    Task<> call = channel.CallUntyped(path, *request, response, headers, lifetime.Token());
    if (const std::shared_ptr<BackendProcess> ownBackend = OwnBackend())
        call = FailIfProcessEnds(call, ownBackend);
    co_await Cancellable(call, cancel);
    co_return response;
}

// Waits for a call to the game's own backend. If the process ends meanwhile, throws an error at once, because
// gRPC alone would keep trying to reach it.
Task<> BackendLink::FailIfProcessEnds(Task<> call, std::shared_ptr<BackendProcess> backend) {
    const CancelSource supervision;  // cancels KillIfHanging when this coroutine ends
    KillIfHanging(backend, supervision.Token());
    const auto hasEnded = [backend] { return backend->HasEnded(); };
    const Task<> processEnd = Until(hasEnded);
    const Task<size_t> firstDone = FirstOf(call, processEnd);
    constexpr size_t indexOfProcessEnd = 1;
    if (co_await firstDone == indexOfProcessEnd)
        throw RpcError(StatusCode::Unavailable, "the backend process has ended");
}

bool BackendLink::UsesOwnBackend() {
    return OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr.empty();
}

std::shared_ptr<BackendProcess> BackendLink::OwnBackend() const {
    return UsesOwnBackend() ? _ownBackend : nullptr;
}

Task<GrpcChannel> BackendLink::Open() {
    if (UsesOwnBackend()) return OpenOwnBackend();
    if (!OVServiceEndpointFactory::HomeServer().empty()) return OpenHomeServer();
    return OpenBackendOfRegion();
}

void BackendLink::LoadCertificates() {
    for (const auto& [name, region] : *DataManager::StageInfo) {
        try {
            LoadCertificate(region.FrontendCert);
        } catch (const std::exception&) {  // if the player chooses this region, Open throws the error again
        }
    }
}

// Returns the certificate in this asset. Empty if the region's settings name no asset.
const std::string& BackendLink::LoadCertificate(const std::string& assetName) {
    std::string& certificate = _certificates[assetName];
    if (certificate.empty() && !assetName.empty())
        certificate = Assets().Load<ServerCertificate>(assetName)->Text;
    return certificate;
}

Task<GrpcChannel> BackendLink::OpenBackendOfRegion() {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    const std::string& certificate = LoadCertificate(region.FrontendCert);
    // orvanta-backend creates certificates for the name 127.0.0.1, whatever the server's address is. It is
    // safe to accept this name, because the connection accepts no other certificate than the region's, and
    // only the region's server has its private key.
    const char* const loopback = KnownServers::NameInCertificates;
    const std::string nameInCertificate = IsMadeFor(certificate, loopback) ? loopback : "";
    co_return GrpcUtils::GetChannel(region.FrontendAddr, certificate, nameInCertificate);
}

Task<GrpcChannel> BackendLink::OpenHomeServer() {
    const std::string& address = OVServiceEndpointFactory::HomeServer();
    const std::string certificate = KnownServers::CertificateOf(address);
    if (certificate.empty())
        throw RpcError(
            StatusCode::FailedPrecondition, "the player hasn't confirmed the certificate of this server");
    co_return GrpcUtils::GetChannel(address, certificate, KnownServers::NameInCertificates);
}

Task<GrpcChannel> BackendLink::OpenOwnBackend() {
    try {
        if (!_ownBackend || _ownBackend->HasEnded())
            _ownBackend = std::make_shared<BackendProcess>(OwnBackendProgram, IsOpenToOthers);
        const std::shared_ptr<BackendProcess> backend = _ownBackend;  // the member may change during the wait
        const auto isReady = [backend] { return backend->IsReady(); };
        // The function Until always waits for at least one frame, so it is only called if the backend isn't
        // ready.
        if (!isReady()) co_await Until(isReady);
        co_return GrpcUtils::GetChannel(backend->Address(), backend->Certificate());
    } catch (const BackendProcess::PortTaken& error) {
        throw RpcError(StatusCode::AlreadyExists, error.what());  // TitleUI explains it to the player
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Unavailable, error.what());
    }
}

// Called after a call was interrupted, usually because the backend process is ending. The calls of a process
// fail a moment before HasEnded returns true. So this function waits until HasEnded returns true, and the
// next call then starts a new process. The wait takes at most a second, because the process may also have
// rejected the call and keep running.
Task<> BackendLink::WaitForEnd(std::shared_ptr<BackendProcess> backend) {
    constexpr double timeout = 1;  // seconds
    const double deadline = Time().UnscaledNow() + timeout;
    const auto isOver = [=] { return backend->HasEnded() || Time().UnscaledNow() > deadline; };
    co_await Until(isOver);
}

// Kills the game's own backend process if it doesn't respond within 10 seconds. A response normally takes
// milliseconds, so the process must be hanging. It must end before the next call starts a new process,
// because both would write into the same folder.
Task<> BackendLink::KillIfHanging(std::shared_ptr<BackendProcess> backend, CancelToken callEnded) {
    // Waits twice, because the timeout also runs while the device sleeps. When the device wakes up, the first
    // wait may end at once, but the backend can still respond during the second one.
    constexpr double halfOfTimeout = 5;  // seconds
    co_await UnscaledDelay(halfOfTimeout, callEnded);
    co_await UnscaledDelay(halfOfTimeout, callEnded);
    ConsoleLog(LogLevel::Error, "The game's own backend doesn't respond and is restarted");
    backend->Kill();
}

}  // namespace Orvanta
