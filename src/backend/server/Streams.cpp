#include "server/Streams.h"

#include <chrono>
#include <deque>
#include <functional>
#include <vector>

#include "server/AccountCall.h"
#include "server/MatchHandler.h"
#include "server/StreamHandler.h"

namespace Orvanta::Backend {

class Streams::Stream final : public grpc::ServerGenericBidiReactor,
                              public std::enable_shared_from_this<Stream> {
public:
    bool IsPolled = false;  // guarded by Streams::_guard

    Stream(Streams& streams, CallDispatcher& dispatcher, CallReservation reservation)
        : _streams(streams),
          _dispatcher(dispatcher),
          _reservation(std::move(reservation)) {}

    void Begin(CallDispatcher::Caller caller) {
        _caller = std::move(caller);
        StartSendInitialMetadata();  // some clients wait for it before they send anything
        Continue();
    }
    void End(const grpc::Status& status) {
        const std::lock_guard lock(_guard);
        if (_hasEnded) return;
        _hasEnded = true;
        Finish(status);
    }
    void Poll() {
        if (HasOutput()) return;  // polled again when the earlier messages have been sent
        bool endsStream = false;
        const auto poll = [&] { return _dispatcher.PollStream(_caller, endsStream); };
        if (!AddOutput(poll)) return;
        if (!endsStream) return Continue();
        StopPolling();
        const std::lock_guard lock(_guard);
        _endsAfterOutput = true;
        Continue();
    }

private:
    void OnReadDone(bool received) override {
        if (received && !HandleMessage()) return;
        {
            // The current message has been handled. So Continue can now read the next one, which overwrites
            // it.
            const std::lock_guard lock(_guard);
            _isReading = false;
            _hasClientFinished = !received;
            // When a game server has sent its last message, it expects a single response, which is empty.
            const bool isGameServer = MatchHandler::Find(_caller.Path);
            if (isGameServer && _hasClientFinished) _output.push_back(MessageOf(""));
        }
        Continue();
    }
    void OnWriteDone(bool sent) override {
        if (!sent) return OnCancel();
        {
            const std::lock_guard lock(_guard);
            _isWriting = false;
            _output.pop_front();
        }
        Continue();
    }
    void OnCancel() override {
        StopPolling();
        End({grpc::StatusCode::CANCELLED, "the client has cancelled the stream"});
    }

    // Handles the message that was read. After the first message of a player's stream, starts to poll for
    // messages to the client. Returns false if the stream has ended because of an error.
    bool HandleMessage() {
        const ScopedCpuTimeCharge charge(*_reservation.Quota);
        const auto handle = [this] { return _dispatcher.HandleMessage(_caller, TextOf(_message)); };
        if (!AddOutput(handle)) return false;
        const StreamHandler::Callbacks* handler = StreamHandler::Find(_caller.Path);
        _endsByPoll = handler && handler->Poll;
        if (handler && !_hasStartedPolling) {
            _hasStartedPolling = true;
            _streams.StartPolling(*this);
        }
        return true;
    }
    // Queues the messages that `produce` returns. If it throws, ends the stream and returns false.
    bool AddOutput(const std::function<std::vector<std::string>()>& produce) {
        std::vector<std::string> texts;
        const grpc::Status status = RunCall(_caller.Path, [&] { texts = produce(); });
        if (!status.ok()) {
            StopPolling();
            End(status);
            return false;
        }
        const std::lock_guard lock(_guard);
        for (const std::string& text : texts) _output.push_back(MessageOf(text));
        return true;
    }
    // Starts the next operation: writes all output before it reads another message.
    void Continue() {
        const std::lock_guard lock(_guard);
        if (_hasEnded || _isWriting) return;
        if (!_output.empty()) {
            _isWriting = true;
            StartWrite(&_output.front());
        } else if (_endsAfterOutput || (_hasClientFinished && !_endsByPoll)) {
            End(grpc::Status::OK);
        } else if (!_isReading && !_hasClientFinished) {
            _isReading = true;
            StartRead(&_message);
        }
    }
    bool HasOutput() {
        const std::lock_guard lock(_guard);
        return !_output.empty();
    }
    void StopPolling() {
        const std::lock_guard lock(_streams._guard);
        IsPolled = false;
    }
    // Called by gRPC when it no longer uses this object.
    void OnDone() override {
        const bool wasOpened = !_caller.Path.empty();
        if (wasOpened)
            RunCall(_caller.Path, [this] {
                const ScopedCpuTimeCharge charge(*_reservation.Quota, ClientQuota::NothingInAdvance);
                _dispatcher.CloseStream(_caller);
            });
        const std::lock_guard lock(_streams._guard);
        _streams._streams.erase(shared_from_this());
    }

    Streams& _streams;
    CallDispatcher& _dispatcher;
    CallReservation _reservation;
    CallDispatcher::Caller _caller;
    grpc::ByteBuffer _message;             // being read or handled
    std::deque<grpc::ByteBuffer> _output;  // the first is being written
    std::recursive_mutex _guard;           // recursive, since gRPC may call back from within a call to it
    bool _isReading = false, _isWriting = false;
    bool _hasClientFinished = false;  // the client sends no more messages, but may still receive some
    bool _hasStartedPolling = false;
    bool _endsByPoll = false;  // the handler's Poll ends the stream, not the client
    bool _endsAfterOutput = false;
    bool _hasEnded = false;
};

static constexpr const char* shutdownReason = "the backend is shutting down";

grpc::ServerGenericBidiReactor* Streams::Open(CallDispatcher& dispatcher,
    const grpc::GenericCallbackServerContext& context, CallReservation reservation) {
    const auto stream = std::make_shared<Stream>(*this, dispatcher, std::move(reservation));
    bool isShuttingDown = false;
    {
        const std::lock_guard lock(_guard);
        _streams.insert(stream);
        isShuttingDown = _isShuttingDown;  // if true, EndAll was called earlier and won't end this stream
    }
    CallDispatcher::Caller caller;  // set unless RunCall returns an error
    const grpc::Status status = RunCall(context.method(), [&] {
        if (isShuttingDown) throw Refusal(grpc::StatusCode::UNAVAILABLE, shutdownReason);
        caller = dispatcher.OpenStream(CallOf(context));
    });
    if (status.ok())
        stream->Begin(std::move(caller));
    else
        stream->End(status);
    return stream.get();  // _streams keeps the stream until gRPC no longer uses it
}

void Streams::StartPolling(Stream& stream) {
    const std::lock_guard lock(_guard);
    stream.IsPolled = true;
    if (!_poller.joinable() && !_isShuttingDown) _poller = std::thread([this] { PollUntilShutdown(); });
    _change.notify_all();
}

void Streams::PollUntilShutdown() {
    constexpr std::chrono::milliseconds interval{50};
    std::unique_lock lock(_guard);
    while (!_isShuttingDown) {
        std::vector<std::shared_ptr<Stream>> polled;
        for (const std::shared_ptr<Stream>& stream : _streams)
            if (stream->IsPolled) polled.push_back(stream);
        if (polled.empty()) {
            _change.wait(lock);  // until StartPolling or EndAll is called
            continue;
        }
        lock.unlock();
        for (const std::shared_ptr<Stream>& stream : polled) stream->Poll();
        polled.clear();  // otherwise, streams that have ended would exist until the next poll
        lock.lock();
        _change.wait_for(lock, interval);
    }
}

void Streams::EndAll() {
    std::unique_lock lock(_guard);
    _isShuttingDown = true;
    _change.notify_all();
    const std::set<std::shared_ptr<Stream>> streams = _streams;
    lock.unlock();
    if (_poller.joinable()) _poller.join();
    // Ends the streams with an error, because clients wouldn't reconnect after OK.
    for (const std::shared_ptr<Stream>& stream : streams)
        stream->End({grpc::StatusCode::UNAVAILABLE, shutdownReason});
}

}  // namespace Orvanta::Backend
