#pragma once

#include <memory>

#include "calls/Call.h"
#include "connection/calls/DuplexStream.h"
#include "tasks/Task.h"

namespace Orvanta {

// The way to one server of the backend; GrpcUtils has them.
//
//     Frontend::SelectHeroRequest request;
//     request.set_heroid("7");
//     const auto answer = co_await channel.Call(Calls::Hero::SelectHero, request, headers);
//
// Nothing blocks the main loop, and answers arrive on it. There are no deadlines: a call ends with its
// answer, with an RpcError, or by cancelling it.
class GrpcChannel {
public:
    explicit GrpcChannel(std::shared_ptr<grpc::Channel> channel) : _channel(std::move(channel)) {}

    // Tried up to three times if the server can't be reached or answers Internal or Unknown. Each time has the same
    // "call-id", by which a server that takes or grants something knows what it has already done. The headers can bring one.
    template <class Request, class Response>
    Task<Response> Call(UnaryCall<Request, Response> call, const Request& request,
        const CallHeaders& headers = {}, const CancelToken& cancel = {}) const {
        const auto answer = std::make_shared<Response>();
        const Task<> answered = Exchange(call.Path, request, answer, headers, cancel);
        co_await answered;
        co_return std::move(*answer);
    }

    // For those who handle messages of any kind.
    using Message = google::protobuf::MessageLite;
    Task<> Exchange(const char* path, const Message& request, std::shared_ptr<Message> answer,
        const CallHeaders& headers, CancelToken cancel) const;

    bool IsOpen() const;  // whether what is asked now gets there at once

    template <class Request, class Response>
    DuplexStream<Request, Response> Open(
        StreamCall<Request, Response> call, const CallHeaders& headers = {}) const {
        return DuplexStream<Request, Response>(detail::Stream::Open(_channel, call.Path, headers));
    }

private:
    std::shared_ptr<grpc::Channel> _channel;
};

}  // namespace Orvanta
