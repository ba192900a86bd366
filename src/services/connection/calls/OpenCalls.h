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

// What calls and streams share. For them alone, since it needs gRPC.

namespace Orvanta::detail {

// A call as gRPC sees it. Its threads work on it until it has ended, whoever has lost interest by then.
class OpenCall : public std::enable_shared_from_this<OpenCall> {
public:
    // Throws when the headers can't travel: gRPC itself would end the process.
    explicit OpenCall(const CallHeaders& headers);
    virtual ~OpenCall() = default;
    virtual void Cancel() { Context.TryCancel(); }  // also harmless when it has ended

    grpc::ClientContext Context;
};

// The open calls of a peer, and their way back to the main loop. When the peer ends, it cancels them and
// waits until gRPC has let go.
class OpenCalls {
public:
    // By address and certificate. They go last: if one of gRPC's threads were the last to use a channel, it
    // would wait for itself, and memory would be freed twice.
    std::map<std::pair<std::string, std::string>, std::shared_ptr<grpc::Channel>> Channels;

    ~OpenCalls();
    void Add(std::shared_ptr<OpenCall> call);

    // --- from gRPC's threads
    void Post(std::function<void()> function) { _loop.PostFromAnyThread(std::move(function)); }
    void Ended(OpenCall& call);  // the last that it does; may destroy it

private:
    TaskLoop& _loop = Tasks();
    std::mutex _guard;
    std::condition_variable _fewer;
    std::set<std::shared_ptr<OpenCall>> _open;
    int _busy = 0;  // threads may still be at work on a call that is no longer listed
};

OpenCalls& CallsOfGame();

grpc::ByteBuffer Pack(const std::string& encoded);
[[nodiscard]] bool Unpack(grpc::ByteBuffer& bytes, google::protobuf::MessageLite& message);
std::exception_ptr ErrorOf(const grpc::Status& status);  // none when it is OK

}  // namespace Orvanta::detail
