/*
 * Handles a call with one message each way: the constructor takes path, token and call id from the
 * call and starts the read, OnReadDone has Accounts make the answer and starts the write. StatusOf
 * turns what is thrown on the way into the status with which the call ends.
 */
#include "server/AccountCall.h"

#include "core/Log.h"
#include "server/Account.h"

namespace Orvanta::Backend {

std::string HeaderOf(const grpc::CallbackServerContext& context, const char* name) {
    const auto found = context.client_metadata().find(name);
    if (found == context.client_metadata().end()) return {};
    return {found->second.data(), found->second.size()};
}

grpc::Status StatusOf(const std::string& path, const std::function<void()>& work) {
    try {
        work();
        return grpc::Status::OK;
    } catch (const Refusal& refusal) {
        return {refusal.Code, refusal.what()};
    } catch (const std::exception&) {
        LogCurrentException(path);
        return {grpc::StatusCode::ABORTED, "the local backend has failed; its log says why"};
    }
}

AccountCall::AccountCall(Accounts& accounts, const grpc::GenericCallbackServerContext& context)
    : _accounts(accounts),
      _call{context.method(), HeaderOf(context, "token"), {}, HeaderOf(context, "call-id")} {
    // Both buffers are members because gRPC still uses them after the method that starts a read or
    // write has returned.
    StartRead(&_request);
}

void AccountCall::OnReadDone(bool received) {
    const grpc::Status status = StatusOf(_call.Path, [&] {
        grpc::Slice request;
        if (!received || !_request.DumpToSingleSlice(&request).ok())
            throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "there is no request");
        _call.Request.assign(reinterpret_cast<const char*>(request.begin()), request.size());
        const grpc::Slice answer(_accounts.Answer(_call));
        _answer = grpc::ByteBuffer(&answer, 1);
    });
    // An answer is written only if nothing was thrown; otherwise the client gets just the status.
    if (status.ok())
        StartWriteAndFinish(&_answer, {}, status);
    else
        Finish(status);
}

}  // namespace Orvanta::Backend
