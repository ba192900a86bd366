#pragma once

#include <memory>

#include "calls/Call.h"
#include "connection/calls/DuplexStream.h"
#include "tasks/Task.h"

namespace Orvanta {

// A connection to a backend. GrpcUtils::GetChannel returns one.
//
//     Frontend::SelectHeroRequest request;
//     request.set_heroid("7");
//     const auto response = co_await channel.Call(Calls::Hero::SelectHero, request, headers);
//
// Calls don't block the main thread. They have no timeout: a call ends with its response, with an RpcError,
// or when it is cancelled.
class GrpcChannel {
public:
    explicit GrpcChannel(std::shared_ptr<grpc::Channel> channel) : _channel(std::move(channel)) {}

    // Tries the call up to three times if the server can't be reached, or if the call fails with a status
    // that may be temporary, such as DEADLINE_EXCEEDED. All attempts have the same header "call-id", so that
    // the backend recognises a call that it has handled before. If `headers` already contains a call-id, that
    // id is used.
    template <class Request, class Response>
    Task<Response> Call(UnaryCall<Request, Response> call, const Request& request,
        const CallHeaders& headers = {}, const CancelToken& cancel = {}) const {
        const auto response = std::make_shared<Response>();
        const Task<> pendingCall = CallUntyped(call.Path, request, response, headers, cancel);
        co_await pendingCall;
        co_return std::move(*response);
    }

    // The part of Call that doesn't depend on the types of the messages. Writes the received message into
    // `response`.
    using Message = google::protobuf::MessageLite;
    Task<> CallUntyped(const char* path, const Message& request, std::shared_ptr<Message> response,
        const CallHeaders& headers, CancelToken cancel) const;

    bool IsConnected() const;

    template <class Request, class Response>
    DuplexStream<Request, Response> Open(
        StreamCall<Request, Response> call, const CallHeaders& headers = {}) const {
        return DuplexStream<Request, Response>(detail::Stream::Open(_channel, call.Path, headers));
    }

private:
    std::shared_ptr<grpc::Channel> _channel;
};

}  // namespace Orvanta
