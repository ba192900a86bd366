#include "connection/calls/DuplexStream.h"

#include <google/protobuf/message_lite.h>
#include <grpcpp/channel.h>
#include <grpcpp/generic/generic_stub.h>

#include <utility>

#include "connection/calls/OpenCalls.h"
#include "connection/calls/RpcError.h"

namespace Orvanta::detail {

// The gRPC part of the stream. The main thread calls its public functions, gRPC's threads call the others.
//
// gRPC aborts the process if an operation is started after the stream has ended. So the main thread adds a
// hold, which prevents the stream from ending. Once the main thread has removed the hold, it starts no more
// operations.
class Stream::Reactor final : public OpenCall,
                              public grpc::ClientBidiReactor<grpc::ByteBuffer, grpc::ByteBuffer> {
public:
    std::weak_ptr<Stream> Owner;  // only used on the main thread

    using OpenCall::OpenCall;

    void Start(const std::shared_ptr<grpc::Channel>& channel, const char* path) {
        grpc::GenericStub(channel).PrepareBidiStreamingCall(&Context, path, {}, this);
        AddHold();
        StartCall();
    }
    void Cancel() override {
        OpenCall::Cancel();
        AllowEnd();
    }
    // Removes the hold, so that the stream can end.
    void AllowEnd() {
        if (!_hasHold) return;
        _hasHold = false;
        RemoveHold();
    }

    // Receives the next message and writes it into `message`. Stream::OnRead is called when that is done.
    // Does nothing after Cancel.
    void StartReceiving(std::shared_ptr<Message> message) {
        _message = std::move(message);
        if (_hasHold) StartRead(&_incoming);
    }
    // Sends a message. Stream::OnWritten is called when that is done. Does nothing after Cancel.
    void StartSending(const std::string& encodedMessage) {
        _outgoing = Pack(encodedMessage);
        if (_hasHold) StartWrite(&_outgoing);
    }
    // Tells the backend that no more messages follow.
    void SendEnd() {
        if (_hasHold) StartWritesDone();
    }

private:
    void OnReadDone(bool hasReceived) override {
        if (hasReceived && !Unpack(_incoming, *_message)) {
            _isUnreadable = true;
            Context.TryCancel();
            hasReceived = false;
        }
        NotifyOwner([hasReceived](Stream& owner) { owner.OnRead(hasReceived); });
    }
    void OnWriteDone(bool hasSent) override {
        NotifyOwner([hasSent](Stream& owner) { owner.OnWritten(hasSent); });
    }
    void OnDone(const grpc::Status& status) override {
        const std::exception_ptr error =
            _isUnreadable
                ? std::make_exception_ptr(RpcError(StatusCode::Internal, "can't parse a received message"))
                : ErrorOf(status);
        NotifyOwner([error](Stream& owner) { owner.OnEnded(error); });
        _calls.Remove(*this);
    }

    // Calls `notify` on the main thread, unless the stream has been destroyed by then.
    template <class Notification>
    void NotifyOwner(Notification notify) {
        _calls.RunOnMainThread([owner = Owner, notify] {
            if (const std::shared_ptr<Stream> alive = owner.lock()) notify(*alive);
        });
    }

    OpenCalls& _calls = CallsOfGame();
    bool _hasHold = true;
    grpc::ByteBuffer _outgoing, _incoming;
    std::shared_ptr<Message> _message;  // the message that is being received
    bool _isUnreadable = false;         // whether a received message couldn't be parsed
};

std::shared_ptr<Stream> Stream::Open(
    const std::shared_ptr<grpc::Channel>& channel, const char* path, const CallHeaders& headers) {
    const auto reactor = std::make_shared<Reactor>(headers);
    const auto stream = std::make_shared<Stream>(reactor);
    reactor->Owner = stream;
    CallsOfGame().Add(reactor);
    reactor->Start(channel, path);
    return stream;
}

Stream::Stream(std::shared_ptr<Reactor> reactor) : _reactor(std::move(reactor)) {}

Stream::~Stream() {
    _reactor->Cancel();
    const std::deque<PendingRead> reads = std::move(_reads);
    const std::deque<PendingWrite> writes = std::move(_writes);
    for (const PendingRead& read : reads) read.Done.Fail(Cancelled());
    for (const PendingWrite& write : writes) write.Done.Fail(Cancelled());
}

Task<bool> Stream::Read(std::shared_ptr<Message> message, CancelToken cancel) {
    if (_error) std::rethrow_exception(_error);
    if (_hasEnded) co_return false;                       // there is no next message
    const std::weak_ptr<Stream> self = weak_from_this();  // the stream may be destroyed during the wait
    const TaskSource<bool> done(cancel);                  // completed by OnRead or OnEnded
    const bool isReadInProgress = !_reads.empty();
    _reads.push_back({std::move(message), done});
    if (!isReadInProgress) ReadNext();  // otherwise, OnRead starts this read after the earlier ones
    try {
        co_return co_await done;
    } catch (const Cancelled&) {
        // gRPC can't cancel a single read, so this cancels the whole stream.
        if (const std::shared_ptr<Stream> stream = self.lock()) stream->_reactor->Context.TryCancel();
        throw;
    }
}

void Stream::ReadNext() {
    if (!_hasReceivedAll && !_reads.empty()) _reactor->StartReceiving(_reads.front().Target);
}

void Stream::OnRead(bool hasReceived) {
    if (!hasReceived) {  // the backend has ended the stream, or the stream has failed
        _hasReceivedAll = true;
        FailWrites();  // the backend receives no more messages either
        // Removes the hold that has kept the stream open. gRPC then sends the status to OnEnded, which
        // completes the pending reads.
        _reactor->AllowEnd();
        return;
    }
    const TaskSource<bool> done = _reads.front().Done;
    _reads.pop_front();
    ReadNext();  // does nothing if no other read is waiting
    done.Complete(true);
}

void Stream::OnEnded(std::exception_ptr error) {
    _hasEnded = true;
    _error = error;
    for (const PendingRead& read : std::exchange(_reads, {})) {
        if (error)
            read.Done.Fail(error);
        else
            read.Done.Complete(false);
    }
}

Task<> Stream::Write(const Message& message) {
    const TaskSource<> done;
    if (_writeState == WriteState::Open) {
        const bool isWriteInProgress = !_writes.empty();
        _writes.push_back({message.SerializeAsString(), done});
        if (!isWriteInProgress) WriteNext();  // otherwise, OnWritten starts this write after the earlier ones
    } else {
        done.Fail(RpcError(StatusCode::Unavailable, "the stream is closed for writing"));
    }
    return done;
}

void Stream::CompleteWriting() {
    if (_writeState != WriteState::Open) return;
    _writeState = WriteState::Completing;
    if (_writes.empty()) WriteNext();
}

void Stream::WriteNext() {
    if (!_writes.empty()) {
        _reactor->StartSending(_writes.front().EncodedMessage);
    } else if (_writeState == WriteState::Completing) {
        _writeState = WriteState::Closed;
        _reactor->SendEnd();
    }
}

void Stream::OnWritten(bool hasSent) {
    if (!hasSent) return FailWrites();
    if (_writes.empty()) return;
    const TaskSource<> done = _writes.front().Done;
    _writes.pop_front();
    WriteNext();
    done.Complete();
}

void Stream::FailWrites() {
    _writeState = WriteState::Closed;
    for (const PendingWrite& write : std::exchange(_writes, {}))
        write.Done.Fail(RpcError(StatusCode::Unavailable, "the stream has ended"));
}

}  // namespace Orvanta::detail
