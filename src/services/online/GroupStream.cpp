#include "online/GroupStream.h"

#include <utility>

#include "account/FrontendServiceClient.h"
#include "online/StayConnected.h"
#include "tasks/Waits.h"

namespace Orvanta {

GroupStream::GroupStream(Receiver receiver, Frontend::GroupStreamObject first, std::function<void()> opening,
    std::function<void()> breaking)
    : _receiver(std::move(receiver)),
      _first(std::move(first)),
      _opening(std::move(opening)),
      _breaking(std::move(breaking)) {
    StayConnected([this](const CancelToken& open) { return Run(open); }, _open.Token());
}

Task<> GroupStream::Run(CancelToken open) {
    try {
        const Task<> connection = Connect(open);
        co_await All(connection, open);
        const Task<> party = Listen(open);
        co_await All(party, open);
    } catch (const RpcError&) {
        _stream.reset();
        if (!std::exchange(_isBroken, true) && _breaking) _breaking();
        throw;
    }
}

// Ends when the backend ends the stream. The receiver may destroy this object.
Task<> GroupStream::Listen(CancelToken open) {
    const Receiver receiver = _receiver;
    for (Stream stream = *_stream;;) {
        const auto read = stream.Read(open);
        const std::optional<Frontend::GroupStreamObject> message = co_await read;
        if (!message) co_return;
        receiver(*message);
    }
}

Task<> GroupStream::Connect(CancelToken open) {
    const Task<Stream> opening = FrontendServiceClient::Instance().Open(Calls::Group::GroupStream);
    co_await All(opening, open);
    _stream = opening.Result();
    _isBroken = false;
    if (_opening) _opening();
    const Task<> sent = SendGroupRequest(_first.type(), _first);
    co_await All(sent, open);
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
