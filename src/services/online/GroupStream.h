#pragma once

#include <functional>
#include <optional>

#include "calls/Group.h"
#include "connection/calls/DuplexStream.h"
#include "tasks/Task.h"

namespace Orvanta {

// The message stream between the members of a party. Sends `first` when it is connected, and reconnects until
// it is destroyed or the backend ends it, because there is no party any more.
class GroupStream {
public:
    using Receiver = std::function<void(const Frontend::GroupStreamObject&)>;

    // `opening` is called before each time that `first` is sent, `breaking` whenever the connection is lost.
    GroupStream(Receiver receiver, Frontend::GroupStreamObject first, std::function<void()> opening = {},
        std::function<void()> breaking = {});

    bool IsOpen() const { return _stream.has_value(); }
    bool IsBroken() const { return _isBroken; }

    // Throws an RpcError if the stream isn't connected.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});

private:
    using Stream = DuplexStream<Frontend::GroupStreamObject, Frontend::GroupStreamObject>;

    Task<> Run(CancelToken open);
    Task<> Connect(CancelToken open);
    Task<> Listen(CancelToken open);

    Receiver _receiver;
    Frontend::GroupStreamObject _first;
    std::function<void()> _opening, _breaking;
    std::optional<Stream> _stream;
    bool _isBroken = false;
    CancelSource _open;  // must be the last member: destroying it cancels tasks that use the others
};

}  // namespace Orvanta
