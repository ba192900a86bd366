#pragma once

#include <grpcpp/channel.h>
#include <grpcpp/client_context.h>
#include <grpcpp/support/byte_buffer.h>
#include <grpcpp/support/status.h>

#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <utility>

#include "connection/calls/CallHeaders.h"
#include "tasks/TaskLoop.h"

namespace google::protobuf {
class MessageLite;
}

// The common parts of calls and streams. Only the sources in this folder include this header, so that others
// don't depend on gRPC's headers.

namespace Orvanta::detail {

// A call or stream of gRPC. gRPC's threads use it until it has ended, even if the game doesn't wait for it
// any more.
class OpenCall : public std::enable_shared_from_this<OpenCall> {
public:
    // Throws an RpcError if a header has invalid characters, because gRPC would abort the process.
    explicit OpenCall(const CallHeaders& headers);
    virtual ~OpenCall() = default;
    virtual void Cancel() { Context.TryCancel(); }  // does nothing if the call has ended

    grpc::ClientContext Context;
};

// The open calls of a game instance. The calls return their results to the main thread through this object.
// Its destructor cancels all calls and waits until gRPC no longer uses them.
class OpenCalls {
public:
    // The channels to servers, by address and certificate. They are stored here, so that they are destroyed
    // after all calls have ended. If one of gRPC's threads released the last reference to a channel, the
    // thread would wait for itself, and memory would be freed twice.
    std::map<std::pair<std::string, std::string>, std::shared_ptr<grpc::Channel>> Channels;

    ~OpenCalls();
    void Add(std::shared_ptr<OpenCall> call);

    // --- called by gRPC's threads
    void RunOnMainThread(std::function<void()> function) { _loop.PostFromAnyThread(std::move(function)); }
    // Removes a call that has ended. The call may be destroyed, so don't use it afterwards.
    void Remove(OpenCall& call);

private:
    TaskLoop& _loop = Tasks();
    std::mutex _mutex;
    std::condition_variable _callEnded;
    std::set<std::shared_ptr<OpenCall>> _open;
    int _activeCalls = 0;  // calls that gRPC's threads may still use, also some that have left _open
};

OpenCalls& CallsOfGame();

grpc::ByteBuffer Pack(const std::string& encodedMessage);
// Parses the message. Returns false if the bytes are invalid.
[[nodiscard]] bool Unpack(grpc::ByteBuffer& bytes, google::protobuf::MessageLite& message);
std::exception_ptr ErrorOf(const grpc::Status& status);  // null if the status is OK

}  // namespace Orvanta::detail
