#include "online/GroupStream.h"

#include <utility>

#include "account/FrontendServiceClient.h"
#include "online/StayConnected.h"
#include "tasks/Waits.h"

namespace Orvanta {

GroupStream::GroupStream(Frontend::GroupStreamObject greeting, Callbacks callbacks)
    : _greeting(std::move(greeting)),
      _callbacks(std::move(callbacks)) {
    const auto runStream = [this](const CancelToken& cancel) { return ConnectAndReceive(cancel); };
    StayConnected(runStream, _lifetime.Token());
}

// Connects the stream, and receives messages until the backend ends it. If the connection is lost, throws the
// error, so that StayConnected calls this function again.
//
// The destructor cancels `cancel`. That ends the waits here, in Connect and in ReceiveMessages, so that these
// functions don't continue with members that don't exist any more.
Task<> GroupStream::ConnectAndReceive(CancelToken cancel) {
    try {
        const Task<> connecting = Connect(cancel);
        co_await Cancellable(connecting, cancel);
        const Task<> receiving = ReceiveMessages(cancel);
        co_await Cancellable(receiving, cancel);
    } catch (const RpcError&) {
        _stream.reset();
        const bool hasJustBroken = !_isBroken;  // false if only another attempt to reconnect has failed
        _isBroken = true;                       // stays true until Connect succeeds
        if (hasJustBroken && _callbacks.OnBroken) _callbacks.OnBroken();
        throw;
    }
}

Task<> GroupStream::Connect(CancelToken cancel) {
    const Task<Stream> opening = FrontendServiceClient::Instance().Open(Calls::Group::GroupStream);
    co_await Cancellable(opening, cancel);
    _stream = opening.Result();
    _isBroken = false;
    if (_callbacks.OnConnected) _callbacks.OnConnected();
    const Task<> sent = SendGroupRequest(_greeting.type(), _greeting);
    co_await Cancellable(sent, cancel);
}

// Receives messages until the backend ends the stream. Uses no members after the first message, because
// OnMessage may destroy this object.
Task<> GroupStream::ReceiveMessages(CancelToken cancel) {
    const Receiver onMessage = _callbacks.OnMessage;
    Stream stream = *_stream;
    for (;;) {
        const auto read = stream.Read(cancel);
        const std::optional<Frontend::GroupStreamObject> message = co_await read;
        if (!message) co_return;
        onMessage(*message);
    }
}

Task<> GroupStream::SendGroupRequest(
    Frontend::GroupNotificationType type, Frontend::GroupStreamObject request) {
    if (!_stream) throw RpcError(StatusCode::Unavailable, "Stream has not been initialized.");
    request.set_type(type);
    request.set_uid(AuthManager::Instance().User());
    const Task<> sent = _stream->Write(request);
    co_await sent;
}

}  // namespace Orvanta
