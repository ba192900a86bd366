#include "connection/calls/GrpcChannel.h"

#include <google/protobuf/message_lite.h>
#include <grpcpp/channel.h>
#include <grpcpp/generic/generic_stub.h>

#include <algorithm>

#include "connection/calls/OpenCalls.h"
#include "connection/calls/RpcError.h"
#include "core/Guid.h"

namespace Orvanta {

namespace {

struct Question final : detail::OpenCall {
    using OpenCall::OpenCall;
    grpc::ByteBuffer Request, Response;
    std::shared_ptr<google::protobuf::MessageLite> Answer;
    grpc::Status Status;
};

struct CancelAtExit {
    detail::OpenCall& Call;
    ~CancelAtExit() { Call.Cancel(); }
};

}  // namespace

bool GrpcChannel::IsOpen() const {
    return _channel->GetState(false) == GRPC_CHANNEL_READY;
}

Task<> GrpcChannel::Exchange(const char* path, const Message& request, std::shared_ptr<Message> answer,
    const CallHeaders& headers, CancelToken cancel) const {
    if (cancel.IsCancelled()) throw Cancelled();
    const auto question = std::make_shared<Question>(headers);
    question->Request = detail::Pack(request.SerializeAsString());
    question->Answer = std::move(answer);
    const auto isId = [](const auto& header) { return header.first == "call-id"; };
    if (std::ranges::none_of(headers, isId)) question->Context.AddMetadata("call-id", ToText(Guid::New()));

    // Tasks aren't thread-safe. So only this coroutine owns the task, and gRPC's thread passes a weak pointer
    // back to the main thread.
    const auto answered = std::make_shared<TaskSource<>>(cancel);
    const std::weak_ptr<TaskSource<>> waiting = answered;
    detail::OpenCalls& calls = detail::CallsOfGame();
    calls.Add(question);
    grpc::GenericStub(_channel).UnaryCall(&question->Context, path, {}, &question->Request,
        &question->Response, [&calls, waiting, &question = *question](const grpc::Status& status) {
            question.Status = status;
            if (status.ok() && !detail::Unpack(question.Response, *question.Answer))
                question.Status = grpc::Status(grpc::StatusCode::INTERNAL, "the answer couldn't be read");
            calls.Post([waiting] {
                if (const auto alive = waiting.lock()) alive->Set();
            });
            calls.Ended(question);
        });
    const CancelAtExit guard{*question};
    co_await *answered;
    if (const std::exception_ptr error = detail::ErrorOf(question->Status)) std::rethrow_exception(error);
}

}  // namespace Orvanta
