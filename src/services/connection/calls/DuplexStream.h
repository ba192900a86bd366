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

// A stream without the types of its messages.
class Stream : public std::enable_shared_from_this<Stream> {
public:
    using Message = google::protobuf::MessageLite;
    class Wire;

    static std::shared_ptr<Stream> Open(
        const std::shared_ptr<grpc::Channel>& channel, const char* path, const CallHeaders& headers);
    explicit Stream(std::shared_ptr<Wire> wire);
    ~Stream();

    Task<bool> Read(std::shared_ptr<Message> into, CancelToken cancel);
    Task<> Write(const Message& message);
    void CompleteWriting();

private:
    struct Reading {
        std::shared_ptr<Message> Into;
        TaskSource<bool> Done;
    };
    struct Writing {
        std::string Encoded;
        TaskSource<> Done;
    };

    void OnRead(bool received);
    void OnWritten(bool sent);
    void OnEnded(std::exception_ptr error);
    void ReadNext();
    void WriteNext();
    void RefuseWrites();

    std::shared_ptr<Wire> _wire;
    std::deque<Reading> _reads;   // the first is under way
    std::deque<Writing> _writes;  // the first is under way
    enum { Writable, Completing, Completed } _state = Writable;
    bool _drained = false;  // everything that came in has been read
    bool _ended = false;
    std::exception_ptr _error;  // with which it ended
};

}  // namespace detail

// A call with a stream of messages each way. Reading and writing go on side by side.
//
//     auto stream = channel.Open(Calls::Session::SessionStream, headers);
//     while (const std::optional notice = co_await stream.Read(cancel)) Show(*notice);
//
// Copies are the same stream. It is cancelled when the last one goes, or with the token of a read.
template <class Request, class Response>
class DuplexStream {
public:
    explicit DuplexStream(std::shared_ptr<detail::Stream> stream) : _stream(std::move(stream)) {}

    // The next message, or none when the backend has ended the stream. RpcError if it ended badly.
    Task<std::optional<Response>> Read(const CancelToken& cancel = {}) {
        const auto message = std::make_shared<Response>();
        const Task<bool> read = _stream->Read(message, cancel);
        if (!co_await read) co_return std::nullopt;
        co_return std::move(*message);
    }

    // Done when the message is on its way, after those written before it. RpcError once writing is over, for
    // whatever reason; what has come in can still be read.
    Task<> Write(const Request& message) { return _stream->Write(message); }

    // Tells the backend that nothing more will be written. Harmless at any time.
    void CompleteWriting() { _stream->CompleteWriting(); }

private:
    std::shared_ptr<detail::Stream> _stream;
};

}  // namespace Orvanta
