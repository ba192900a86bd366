#pragma once

#include <memory>

#include "backend/LocalBackendProcess.h"
#include "backend/calls/GrpcUtils.h"
#include "backend/calls/RpcError.h"
#include "core/Guid.h"
#include "foundations/Singleton.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The way to the backend of the player's region. Where the settings name none, the game has one of its own running beside
// it, and starts it again if it has ended or no longer answers. What was asked at that moment is asked once more.
class BackendLink final : public Singleton<BackendLink> {
public:
    std::string OwnProgram = LocalBackendProcess::ProgramBesideGame();
    bool IsOpenToOthers = false;  // the game's own: they come in over the network
    // From what somebody has typed: --open, or --backend 192.168.0.7 for one that is open.
    void TakeFrom(std::vector<std::string>& arguments);

    Task<GrpcChannel> Open();

    // The answer. A backend that gives none doesn't keep the player waiting for ever. Either token ends it.
    template <class Request, class Response>
    Task<Response> Ask(UnaryCall<Request, Response> call, Request request, CallHeaders headers,
        CancelToken cancel, CancelToken other = {}) {
        const CancelSource giveUp;  // with this body
        const Task<Response> answer = Exchange(call, std::move(request), std::move(headers), giveUp.Token());
        const Task<> limit = UnscaledDelay(LongestAnswer);
        const Task<size_t> wanted = FirstOf(answer, limit, cancel);  // a wait obeys one token
        const Task<size_t> first = FirstOf(wanted, other);
        co_await first;
        if (wanted.Result() == 1) throw RpcError(StatusCode::DeadlineExceeded, "the backend doesn't answer");
        co_return co_await answer;
    }

private:
    static constexpr double LongestAnswer = 30;  // seconds, with what is tried again

    template <class Request, class Response>
    Task<Response> Exchange(
        UnaryCall<Request, Response> call, Request request, CallHeaders headers, CancelToken cancel) {
        headers.emplace_back("call-id", ToText(Guid::New()));  // so it pays nothing twice
        for (bool isRepeated = false;; isRepeated = true) {
            const Task<Response> attempt = Try(call, request, headers, cancel);
            try {
                co_return co_await attempt;
            } catch (const RpcError& error) {
                if (error.Code != StatusCode::Unavailable || !_own || isRepeated) throw;
            }
            const Task<> end = StayUntilGone(_own);
            co_await end;
        }
    }
    template <class Request, class Response>
    Task<Response> Try(
        UnaryCall<Request, Response> call, Request request, CallHeaders headers, CancelToken cancel) {
        const Task<GrpcChannel> open = Open();
        const GrpcChannel channel = co_await open;
        const CancelSource giveUp;  // with this body
        const Task<Response> answer = channel.Call(call, request, headers, giveUp.Token());
        const std::shared_ptr<LocalBackendProcess> own = IsOwn() ? _own : nullptr;
        const auto hasEnded = [own] { return own && own->HasEnded(); };
        const Task<> end = Until(hasEnded);
        if (own) EndIfSilent(own, giveUp.Token());
        const Task<size_t> first = FirstOf(answer, end, cancel);
        if (co_await first == 1) throw RpcError(StatusCode::Unavailable, "the backend has ended");
        co_return co_await answer;
    }
    static Task<GrpcChannel> OpenHomeServer();
    static bool IsOwn();  // the one that is asked now
    Task<GrpcChannel> OpenOwn();
    static Task<> StayUntilGone(std::shared_ptr<LocalBackendProcess> own);
    static Task<> EndIfSilent(std::shared_ptr<LocalBackendProcess> own, CancelToken answered);

    std::shared_ptr<LocalBackendProcess> _own;
};

}  // namespace Orvanta
