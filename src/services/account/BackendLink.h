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

// The connection to the backend of the player's region. If the region has none, runs a backend process on
// this device, and restarts it if it has ended or hangs. Calls that this interrupts are sent once more.
class BackendLink final : public Singleton<BackendLink> {
public:
    std::string OwnProgram = BackendProcess::ProgramBesideGame();
    bool IsOpenToOthers = false;  // whether other machines can use the game's own backend
    bool IsPrivate() const { return IsOwn() && !IsOpenToOthers; }  // no other player can use this backend
    // Reads and removes these command-line options: --open lets other machines use this game's backend, and
    // "--backend 192.168.0.7" uses the open backend of another machine.
    void TakeOptions(std::vector<std::string>& arguments);

    Task<GrpcChannel> Open();
    void EndOwn() { _own = nullptr; }  // the next call starts a new one, which reads the current content

    // Sends a request and returns the response. Throws an RpcError if there is none after 30 seconds.
    // Cancelling either token cancels the call.
    template <class Request, class Response>
    Task<Response> Ask(UnaryCall<Request, Response> call, Request request, CallHeaders headers,
        CancelToken cancel, CancelToken other = {}) {
        const Task<Answer> asked = Ask(call.Path, std::make_shared<Request>(std::move(request)),
            Response::default_instance(), std::move(headers), std::move(cancel), std::move(other));
        const Answer answer = co_await asked;
        co_return std::move(static_cast<Response&>(*answer));
    }
    // The part of Ask that doesn't depend on the message types, so it is compiled only once.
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
    static bool IsOwn();  // whether the current backend is the game's own
    Task<GrpcChannel> OpenOwn();
    static Task<> StayUntilGone(std::shared_ptr<BackendProcess> own);
    static Task<> EndIfSilent(std::shared_ptr<BackendProcess> own, CancelToken answered);

    std::shared_ptr<BackendProcess> _own;
    // By asset. Cached, because a server's content can replace the folder that they were loaded from.
    std::map<std::string, std::string> _certificates;
};

}  // namespace Orvanta
