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
    const auto server = std::ranges::find(arguments, "--backend");
    if (server == arguments.end()) return;
    if (server + 1 == arguments.end())
        throw std::runtime_error("--backend needs an address like 192.168.0.7");
    OVServiceEndpointFactory::SetHomeServer(server[1]);
    arguments.erase(server, server + 2);
}

Task<BackendLink::Answer> BackendLink::Ask(const char* path, Question question, const Message& kindOfAnswer,
    CallHeaders headers, CancelToken cancel, CancelToken other) {
    constexpr double longestAnswer = 30;  // seconds, including the second attempt
    const CancelSource giveUp;            // cancels the exchange when this coroutine ends
    const Task<Answer> answer =
        Exchange(path, std::move(question), kindOfAnswer, std::move(headers), giveUp.Token());
    const Task<> limit = UnscaledDelay(longestAnswer);
    const Task<size_t> wanted = FirstOf(answer, limit, cancel);  // a wait can have only one token
    const Task<size_t> first = FirstOf(wanted, other);
    co_await first;
    if (wanted.Result() == 1) throw RpcError(StatusCode::DeadlineExceeded, "the backend doesn't answer");
    co_return co_await answer;
}

Task<BackendLink::Answer> BackendLink::Exchange(const char* path, Question question,
    const Message& kindOfAnswer, CallHeaders headers, CancelToken cancel) {
    // The backend recognises a repeated call by its id, and pays nothing twice.
    headers.emplace_back("call-id", ToText(Guid::New()));
    for (bool isRepeated = false, wasHeard = false;; isRepeated = true) {
        const Task<Answer> attempt = Try(path, question, kindOfAnswer, headers, cancel, wasHeard);
        try {
            co_return co_await attempt;
        } catch (const RpcError& error) {
            const bool isLost = error.Code == StatusCode::Unavailable && (_own || wasHeard);
            if (!isLost || isRepeated) throw;
        }
        // Repeats the call, because the backend may have handled it although the response was lost. A remote
        // backend may be restarting, so waits for that.
        constexpr double restart = 4;  // seconds
        const Task<> end = _own ? StayUntilGone(_own) : UnscaledDelay(restart, cancel);
        co_await end;
    }
}

Task<BackendLink::Answer> BackendLink::Try(const char* path, Question question, const Message& kindOfAnswer,
    CallHeaders headers, CancelToken cancel, bool& wasHeard) {
    const Task<GrpcChannel> open = Open();
    const GrpcChannel channel = co_await open;
    wasHeard = channel.IsOpen();
    const CancelSource giveUp;  // cancels the call when this coroutine ends
    // Not shared: gRPC may still write the response to an earlier attempt.
    const Answer answer(kindOfAnswer.New());
    const Task<> answered = channel.Exchange(path, *question, answer, headers, giveUp.Token());
    const std::shared_ptr<BackendProcess> own = IsOwn() ? _own : nullptr;
    const auto hasEnded = [own] { return own && own->HasEnded(); };
    const Task<> end = Until(hasEnded);
    if (own) EndIfSilent(own, giveUp.Token());
    const Task<size_t> first = FirstOf(answered, end, cancel);
    if (co_await first == 1) throw RpcError(StatusCode::Unavailable, "the backend has ended");
    co_await answered;
    co_return answer;
}

bool BackendLink::IsOwn() {
    return OVServiceEndpointFactory::CurrentStageInfo().FrontendAddr.empty();
}

Task<GrpcChannel> BackendLink::Open() {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    if (IsOwn()) return OpenOwn();
    if (!OVServiceEndpointFactory::HomeServer().empty()) return OpenHomeServer();
    std::string& certificate = _certificates[region.FrontendCert];
    if (certificate.empty() && !region.FrontendCert.empty())
        certificate = Assets().Load<ServerCertificate>(region.FrontendCert)->Text;
    // Certificates that orvanta-backend has created are issued for 127.0.0.1, wherever the server is. That is
    // safe, because only this server has the private key.
    const char* const own = KnownServers::NameInCertificates;
    const TaskSource<GrpcChannel> open;
    open.Set(GrpcUtils::GetChannel(region.FrontendAddr, certificate, IsMadeFor(certificate, own) ? own : ""));
    return open;
}

Task<GrpcChannel> BackendLink::OpenHomeServer() {
    const std::string& address = OVServiceEndpointFactory::HomeServer();
    const std::string certificate = KnownServers::CertificateOf(address);
    if (certificate.empty())
        throw RpcError(StatusCode::FailedPrecondition, "the player hasn't said that they trust this server");
    co_return GrpcUtils::GetChannel(address, certificate, KnownServers::NameInCertificates);
}

Task<GrpcChannel> BackendLink::OpenOwn() {
    try {
        if (!_own || _own->HasEnded()) _own = std::make_shared<BackendProcess>(OwnProgram, IsOpenToOthers);
        const std::shared_ptr<BackendProcess> own = _own;
        const auto isReady = [own] { return own->IsReady(); };
        if (!isReady()) co_await Until(isReady);
        co_return GrpcUtils::GetChannel(own->Address(), own->Certificate());
    } catch (const BackendProcess::PortTaken& error) {
        throw RpcError(StatusCode::AlreadyExists, error.what());
    } catch (const std::runtime_error& error) {
        throw RpcError(StatusCode::Unavailable, error.what());
    }
}

// Waits until the backend process has ended, for a second at most. Its calls fail a moment before that, and a
// call that is repeated at once would fail too.
Task<> BackendLink::StayUntilGone(std::shared_ptr<BackendProcess> own) {
    // Seconds; the process may be running, and have rejected the call.
    const double latest = Time().UnscaledNow() + 1;
    const auto isOver = [=] { return own->HasEnded() || Time().UnscaledNow() > latest; };
    co_await Until(isOver);
}

// Kills the game's own backend if it doesn't respond within 10 seconds. A response normally takes
// milliseconds, so the process hangs. It must end before the next call starts a new one, because both would
// write into the same folder. When the device wakes up from sleep, one of the two waits ends at once, and the
// response still has time to arrive.
Task<> BackendLink::EndIfSilent(std::shared_ptr<BackendProcess> own, CancelToken answered) {
    constexpr double patience = 5;  // seconds, twice
    for (int wait = 0; wait < 2; ++wait) co_await UnscaledDelay(patience, answered);
    ConsoleLog(LogLevel::Error, "The local backend doesn't answer, so another one takes its place");
    own->Kill();
}

}  // namespace Orvanta
