#include "online/GroupStream.h"

#include "account/FrontendServiceClient.h"
#include "core/Log.h"

namespace Orvanta {

GroupStream::GroupStream(
    Receiver receiver, Frontend::GroupNotificationType first, std::function<void()> opening)
    : _receiver(std::move(receiver)),
      _opening(std::move(opening)) {
    Run(first, _open.Token());
}

Task<> GroupStream::Run(Frontend::GroupNotificationType first, CancelToken open) {
    for (double pause = 1;; pause = std::min(pause * 1.5, 5.)) {
        try {
            const Task<> connection = Connect(first, open);
            co_await All(connection, open);
            pause = 1;
            const Task<> party = Listen(open);
            co_await All(party, open);
            co_return;
        } catch (const RpcError&) {
            LogCurrentException("The party can't be reached");
        }
        _line.reset();
        co_await UnscaledDelay(pause, open);
    }
}

// Until there is no party any more. What is heard may end this object.
Task<> GroupStream::Listen(CancelToken open) {
    const Receiver receiver = _receiver;
    for (Line line = *_line;;) {
        const auto read = line.Read(open);
        const std::optional<Frontend::GroupStreamObject> message = co_await read;
        if (!message) co_return;
        receiver(*message);
    }
}

Task<> GroupStream::Connect(Frontend::GroupNotificationType first, CancelToken open) {
    const Task<Line> opening = FrontendServiceClient::Instance().Open(Calls::Group::GroupStream);
    co_await All(opening, open);
    _line = opening.Result();
    if (_opening) _opening();
    const Task<> sent = SendGroupRequest(first);
    co_await All(sent, open);
}

Task<> GroupStream::SendGroupRequest(
    Frontend::GroupNotificationType type, Frontend::GroupStreamObject request) {
    if (!_line) throw RpcError(StatusCode::Unavailable, "Stream has not been initialized.");
    request.set_type(type);
    request.set_uid(AuthManager::Instance().User());
    const Task<> sent = _line->Write(request);
    co_await sent;
}

}  // namespace Orvanta
