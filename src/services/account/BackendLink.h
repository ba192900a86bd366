#pragma once

#include <google/protobuf/message.h>

#include <map>
#include <memory>

#include "connection/BackendProcess.h"
#include "connection/calls/GrpcUtils.h"
#include "connection/calls/RpcError.h"
#include "foundations/Singleton.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The way to the backend of the player's region. Where the settings name none, the game has one of its own running beside
// it, and starts it again if it has ended or no longer answers. What was asked at that moment is asked once more.
class BackendLink final : public Singleton<BackendLink> {
public:
    std::string OwnProgram = BackendProcess::ProgramBesideGame();
    bool IsOpenToOthers = false;  // the game's own: they come in over the network
    bool IsPrivate() const { return IsOwn() && !IsOpenToOthers; }  // nobody else can be there
    // From what somebody has typed: --open, or --backend 192.168.0.7 for one that is open.
    void TakeOptions(std::vector<std::string>& arguments);

    Task<GrpcChannel> Open();
    void EndOwn() { _own = nullptr; }  // the next call starts one with the content of now

    // The answer. A backend that gives none doesn't keep the player waiting for ever. Either token ends it.
    template <class Request, class Response>
    Task<Response> Ask(UnaryCall<Request, Response> call, Request request, CallHeaders headers,
        CancelToken cancel, CancelToken other = {}) {
        const Task<Answer> asked = Ask(call.Path, std::make_shared<Request>(std::move(request)),
            Response::default_instance(), std::move(headers), std::move(cancel), std::move(other));
        const Answer answer = co_await asked;
        co_return std::move(static_cast<Response&>(*answer));
    }
    // The same for those who handle messages of any kind: compiled once, not for each call.
    using Message = google::protobuf::Message;
    using Question = std::shared_ptr<const Message>;
    using Answer = std::shared_ptr<Message>;
    Task<Answer> Ask(const char* path, Question question, const Message& kindOfAnswer, CallHeaders headers,
        CancelToken cancel, CancelToken other);

private:
    Task<Answer> Exchange(const char* path, Question question, const Message& kindOfAnswer,
        CallHeaders headers, CancelToken cancel);
    Task<Answer> Try(const char* path, Question question, const Message& kindOfAnswer, CallHeaders headers,
        CancelToken cancel, bool& wasHeard);
    static Task<GrpcChannel> OpenHomeServer();
    static bool IsOwn();  // the one that is asked now
    Task<GrpcChannel> OpenOwn();
    static Task<> StayUntilGone(std::shared_ptr<BackendProcess> own);
    static Task<> EndIfSilent(std::shared_ptr<BackendProcess> own, CancelToken answered);

    std::shared_ptr<BackendProcess> _own;
    std::map<std::string, std::string> _certificates;  // the content of a region has none
};

}  // namespace Orvanta
