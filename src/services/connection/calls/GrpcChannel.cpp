#include "connection/calls/GrpcChannel.h"

#include <google/protobuf/message_lite.h>
#include <grpcpp/channel.h>
#include <grpcpp/generic/generic_stub.h>

#include <algorithm>

#include "connection/calls/OpenCalls.h"
#include "connection/calls/RpcError.h"
#include "core/AtScopeExit.h"
#include "core/Guid.h"

namespace Orvanta {

namespace {

struct PendingCall final : detail::OpenCall {
    using OpenCall::OpenCall;
    grpc::ByteBuffer RequestBytes, ResponseBytes;
    std::shared_ptr<google::protobuf::MessageLite> Response;
    grpc::Status Status;

    // Called on one of gRPC's threads.
    void SetResult(const grpc::Status& status) {
        Status = status;
        if (status.ok() && !detail::Unpack(ResponseBytes, *Response))
            Status = grpc::Status(grpc::StatusCode::INTERNAL, "can't parse the response");
    }
};

// Returns the headers with a new call-id, unless they already contain one.
CallHeaders WithCallId(CallHeaders headers) {
    const auto isCallId = [](const auto& header) { return header.first == "call-id"; };
    if (std::ranges::none_of(headers, isCallId)) headers.emplace_back("call-id", ToText(Guid::New()));
    return headers;
}

// Starts the call. When the call has ended, completes `done` on the main thread, unless the caller has
// destroyed `done` by then.
void Start(PendingCall& call, const std::shared_ptr<grpc::Channel>& channel, const char* path,
    const std::weak_ptr<TaskSource<>>& done) {
    const auto completeDone = [done] {
        if (const auto existingDone = done.lock()) existingDone->Complete();
    };
    detail::OpenCalls& openCalls = detail::CallsOfGame();
    // Runs on one of gRPC's threads.
    const auto onResponse = [&openCalls, &call, completeDone](const grpc::Status& status) {
        call.SetResult(status);
        openCalls.RunOnMainThread(completeDone);
        openCalls.Remove(call);
    };
    grpc::GenericStub(channel).UnaryCall(
        &call.Context, path, {}, &call.RequestBytes, &call.ResponseBytes, onResponse);
}

}  // namespace

bool GrpcChannel::IsConnected() const {
    constexpr bool triesToConnect = false;
    return _channel->GetState(triesToConnect) == GRPC_CHANNEL_READY;
}

Task<> GrpcChannel::CallUntyped(const char* path, const Message& request, std::shared_ptr<Message> response,
    const CallHeaders& headers, CancelToken cancel) const {
    if (cancel.IsCancelled()) throw Cancelled();
    const auto call = std::make_shared<PendingCall>(WithCallId(headers));
    call->RequestBytes = detail::Pack(request.SerializeAsString());
    call->Response = std::move(response);  // filled if the call succeeds

    // Only this coroutine owns `done`, because it must be destroyed on the main thread. The function Start
    // passes a weak pointer to gRPC's threads.
    const auto done = std::make_shared<TaskSource<>>(cancel);
    detail::CallsOfGame().Add(call);  // keeps the call alive until gRPC has ended it
    Start(*call, _channel, path, done);
    const AtScopeExit cancelCall([&call] { call->Cancel(); });  // does nothing if the call has ended
    co_await *done;
    if (const std::exception_ptr error = detail::ErrorOf(call->Status)) std::rethrow_exception(error);
}

}  // namespace Orvanta
