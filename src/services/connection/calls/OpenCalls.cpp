/*
 * Keeps calls alive while gRPC's threads use them, and converts messages and statuses. Add stores
 * a call before it starts, and Remove releases it once it has ended. The destructor cancels the
 * open calls and waits until Remove has counted down the last one.
 */
#include "connection/calls/OpenCalls.h"

#include <google/protobuf/message_lite.h>
#include <grpc/grpc.h>
#include <grpcpp/support/proto_buffer_reader.h>

#include "connection/calls/RpcError.h"
#include "core/GameInstance.h"

namespace Orvanta::detail {

namespace {

PerGameInstance<OpenCalls> openCalls;

bool IsValidHeader(const std::string& key, const std::string& value) {
    const auto slice = [](const std::string& text) {
        // Doesn't copy the text, so the slice must not outlive the header.
        return grpc_slice_from_static_buffer(text.data(), text.size());
    };
    return grpc_header_key_is_legal(slice(key)) && grpc_header_nonbin_value_is_legal(slice(value));
}

}  // namespace

OpenCalls& CallsOfGame() {
    return *openCalls;
}

OpenCall::OpenCall(const CallHeaders& headers) {
    for (const auto& [key, value] : headers) {
        if (!IsValidHeader(key, value))
            throw RpcError(StatusCode::InvalidArgument, "header '" + key + "' has invalid characters");
        Context.AddMetadata(key, value);
    }
}

void OpenCalls::Add(std::shared_ptr<OpenCall> call) {
    const std::lock_guard lock(_mutex);
    _open.insert(std::move(call));
    ++_activeCalls;
}

void OpenCalls::Remove(OpenCall& call) {
    std::shared_ptr<OpenCall> endedCall = call.shared_from_this();
    std::unique_lock lock(_mutex);
    _open.erase(endedCall);
    lock.unlock();
    endedCall.reset();  // may destroy the call, which still uses gRPC, so it counts as active until then
    lock.lock();
    --_activeCalls;
    // Notifies under the lock, so that the destructor can't finish and destroy _callEnded during
    // this call.
    _callEnded.notify_all();
}

OpenCalls::~OpenCalls() {
    std::unique_lock lock(_mutex);
    // A copy, because Remove changes _open during the loop. It releases its calls when the
    // destructor's body ends, which is before Channels is destroyed.
    const std::set<std::shared_ptr<OpenCall>> open = _open;
    lock.unlock();  // Cancel may call Remove on this thread, which locks too
    for (const std::shared_ptr<OpenCall>& call : open) call->Cancel();
    lock.lock();
    _callEnded.wait(lock, [this] { return _activeCalls == 0; });
}

grpc::ByteBuffer Pack(const std::string& encodedMessage) {
    const grpc::Slice bytes(encodedMessage);
    return grpc::ByteBuffer(&bytes, 1);
}

bool Unpack(grpc::ByteBuffer& bytes, google::protobuf::MessageLite& message) {
    if (!bytes.Valid()) return false;
    grpc::ProtoBufferReader reader(&bytes);
    return reader.status().ok() && message.ParseFromZeroCopyStream(&reader);
}

std::exception_ptr ErrorOf(const grpc::Status& status) {
    if (status.ok()) return nullptr;
    // The cast works because both enums have the same numbers: 14 becomes Unavailable.
    return std::make_exception_ptr(RpcError(StatusCode(status.error_code()), status.error_message()));
}

}  // namespace Orvanta::detail
