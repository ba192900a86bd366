#include "connection/calls/DuplexStream.h"

#include <google/protobuf/message_lite.h>
#include <grpcpp/channel.h>
#include <grpcpp/generic/generic_stub.h>

#include <utility>

#include "connection/calls/OpenCalls.h"
#include "connection/calls/RpcError.h"

namespace Orvanta::detail {

// The gRPC part of the stream. gRPC aborts the process if an operation is started after the stream has ended,
// or a write after the last one. So the main thread has a hold on the call, which keeps it from ending, and
// starts no operation after it has released the hold.
class Stream::Wire final : public OpenCall,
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
        LetGo();
    }
    void LetGo() {
        if (std::exchange(_held, false)) RemoveHold();
    }

    void Receive(std::shared_ptr<Message> into) {
        _into = std::move(into);
        if (_held) StartRead(&_incoming);
    }
    void Send(const std::string& encoded) {
        _outgoing = Pack(encoded);
        if (_held) StartWrite(&_outgoing);
    }
    void SendEnd() {
        if (_held) StartWritesDone();
    }

private:
    void OnReadDone(bool received) override {
        if (received && !Unpack(_incoming, *_into)) {
            _unreadable = true;
            Context.TryCancel();
            received = false;
        }
        Tell([received](Stream& owner) { owner.OnRead(received); });
    }
    void OnWriteDone(bool sent) override {
        Tell([sent](Stream& owner) { owner.OnWritten(sent); });
    }
    void OnDone(const grpc::Status& status) override {
        const std::exception_ptr error =
            _unreadable
                ? std::make_exception_ptr(RpcError(StatusCode::Internal, "a message couldn't be read"))
                : ErrorOf(status);
        Tell([error](Stream& owner) { owner.OnEnded(error); });
        _calls.Ended(*this);
    }

    template <class News>
    void Tell(News news) {
        _calls.Post([owner = Owner, news] {
            if (const std::shared_ptr<Stream> alive = owner.lock()) news(*alive);
        });
    }

    OpenCalls& _calls = CallsOfGame();
    bool _held = true;
    grpc::ByteBuffer _outgoing, _incoming;
    std::shared_ptr<Message> _into;
    bool _unreadable = false;
};

std::shared_ptr<Stream> Stream::Open(
    const std::shared_ptr<grpc::Channel>& channel, const char* path, const CallHeaders& headers) {
    const auto wire = std::make_shared<Wire>(headers);
    const auto stream = std::make_shared<Stream>(wire);
    wire->Owner = stream;
    CallsOfGame().Add(wire);
    wire->Start(channel, path);
    return stream;
}

Stream::Stream(std::shared_ptr<Wire> wire) : _wire(std::move(wire)) {}

Stream::~Stream() {
    _wire->Cancel();
    const std::deque<Reading> reads = std::move(_reads);
    const std::deque<Writing> writes = std::move(_writes);
    for (const Reading& read : reads) read.Done.Fail(Cancelled());
    for (const Writing& write : writes) write.Done.Fail(Cancelled());
}

Task<bool> Stream::Read(std::shared_ptr<Message> into, CancelToken cancel) {
    if (_error) std::rethrow_exception(_error);
    if (_ended) co_return false;
    const std::weak_ptr<Stream> self = weak_from_this();
    const TaskSource<bool> done(cancel);
    _reads.push_back({std::move(into), done});
    if (_reads.size() == 1) ReadNext();
    try {
        co_return co_await done;
    } catch (const Cancelled&) {
        if (const std::shared_ptr<Stream> stream = self.lock()) stream->_wire->Context.TryCancel();
        throw;
    }
}

void Stream::ReadNext() {
    if (!_drained && !_reads.empty()) _wire->Receive(_reads.front().Into);
}

void Stream::OnRead(bool received) {
    if (!received) {
        _drained = true;
        RefuseWrites();
        _wire->LetGo();  // so that gRPC can call OnDone with the status
        return;
    }
    const TaskSource<bool> done = _reads.front().Done;
    _reads.pop_front();
    ReadNext();
    done.Set(true);
}

void Stream::OnEnded(std::exception_ptr error) {
    _ended = true;
    _error = error;
    for (const Reading& read : std::exchange(_reads, {})) {
        if (error)
            read.Done.Fail(error);
        else
            read.Done.Set(false);
    }
}

Task<> Stream::Write(const Message& message) {
    const TaskSource<> done;
    if (_state == Writable) {
        _writes.push_back({message.SerializeAsString(), done});
        if (_writes.size() == 1) WriteNext();
    } else {
        done.Fail(RpcError(StatusCode::Unavailable, "the stream takes no more messages"));
    }
    return done;
}

void Stream::CompleteWriting() {
    if (_state != Writable) return;
    _state = Completing;
    if (_writes.empty()) WriteNext();
}

void Stream::WriteNext() {
    if (!_writes.empty()) {
        _wire->Send(_writes.front().Encoded);
    } else if (_state == Completing) {
        _state = Completed;
        _wire->SendEnd();
    }
}

void Stream::OnWritten(bool sent) {
    if (!sent) return RefuseWrites();
    if (_writes.empty()) return;
    const TaskSource<> done = _writes.front().Done;
    _writes.pop_front();
    WriteNext();
    done.Set();
}

void Stream::RefuseWrites() {
    _state = Completed;
    for (const Writing& write : std::exchange(_writes, {}))
        write.Done.Fail(RpcError(StatusCode::Unavailable, "the stream has ended"));
}

}  // namespace Orvanta::detail
