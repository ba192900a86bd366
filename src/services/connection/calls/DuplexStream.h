#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "connection/calls/CallHeaders.h"
#include "tasks/TaskSource.h"

namespace google::protobuf {
class MessageLite;
}
namespace grpc {
class Channel;
}

namespace Orvanta {

namespace detail {

// Implements DuplexStream. This class doesn't depend on the types of the messages, so it is compiled only
// once. All its functions run on the main thread.
class Stream : public std::enable_shared_from_this<Stream> {
public:
    using Message = google::protobuf::MessageLite;
    class Reactor;

    static std::shared_ptr<Stream> Open(
        const std::shared_ptr<grpc::Channel>& channel, const char* path, const CallHeaders& headers);
    explicit Stream(std::shared_ptr<Reactor> reactor);
    ~Stream();

    // Receives the next message and writes it into `message`. Returns false if the backend has ended the
    // stream.
    Task<bool> Read(std::shared_ptr<Message> message, CancelToken cancel);
    Task<> Write(const Message& message);
    void CompleteWriting();

private:
    struct PendingRead {
        std::shared_ptr<Message> Target;
        TaskSource<bool> Done;
    };
    struct PendingWrite {
        std::string EncodedMessage;
        TaskSource<> Done;
    };

    void OnRead(bool hasReceived);
    void OnWritten(bool hasSent);
    void OnEnded(std::exception_ptr error);
    void ReadNext();
    void WriteNext();
    void FailWrites();

    std::shared_ptr<Reactor> _reactor;
    std::deque<PendingRead> _reads;    // the first is in progress
    std::deque<PendingWrite> _writes;  // the first is in progress
    enum class WriteState {
        Open,
        Completing,  // the queued messages are still sent, but no new ones are accepted
        Closed,      // nothing may be written, because gRPC would abort the process
    };
    WriteState _writeState = WriteState::Open;
    bool _hasReceivedAll = false;  // no more messages follow; the status of the call hasn't arrived yet
    bool _hasEnded = false;
    std::exception_ptr _error;  // why the stream has failed; null if it is open or has ended normally
};

}  // namespace detail

// A call with a stream of messages in each direction. Reads and writes can be in progress at the same time.
//
//     auto stream = channel.Open(Calls::Session::SessionStream, headers);
//     while (const std::optional notice = co_await stream.Read(cancel)) Show(*notice);
//
// Copies refer to the same stream. It is cancelled when the last copy is destroyed, or when a read is
// cancelled.
template <class Request, class Response>
class DuplexStream {
public:
    explicit DuplexStream(std::shared_ptr<detail::Stream> stream) : _stream(std::move(stream)) {}

    // Returns the next message, or nothing if the backend has ended the stream. Throws an RpcError if the
    // stream has failed.
    Task<std::optional<Response>> Read(const CancelToken& cancel = {}) {
        const auto message = std::make_shared<Response>();
        const Task<bool> read = _stream->Read(message, cancel);
        if (!co_await read) co_return std::nullopt;
        co_return std::move(*message);
    }

    // Sends a message after all earlier ones. The task is done when gRPC has accepted the message. Throws an
    // RpcError if the stream accepts no more messages, but messages from the backend can still be read then.
    Task<> Write(const Request& message) { return _stream->Write(message); }

    // Tells the backend that no more messages follow. Can be called at any time, and repeatedly.
    void CompleteWriting() { _stream->CompleteWriting(); }

private:
    std::shared_ptr<detail::Stream> _stream;
};

}  // namespace Orvanta
