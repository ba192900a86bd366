#pragma once

#include <functional>
#include <optional>

#include "calls/Group.h"
#include "connection/calls/DuplexStream.h"
#include "tasks/Task.h"

namespace Orvanta {

// The message stream between the members of a party. If the connection is lost, the stream connects again.
class GroupStream {
public:
    using Receiver = std::function<void(const Frontend::GroupStreamObject&)>;
    struct Callbacks {
        Receiver OnMessage;
        std::function<void()> OnConnected = {};  // called before `greeting` is sent
        // Called when the connection is lost, or when the first attempt to connect fails.
        std::function<void()> OnBroken = {};
    };

    // Sends `greeting` as the first message whenever the stream has connected or reconnected.
    GroupStream(Frontend::GroupStreamObject greeting, Callbacks callbacks);

    bool IsOpen() const { return _stream.has_value(); }
    bool IsBroken() const { return _isBroken; }

    // Throws an RpcError if the stream isn't connected.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});

private:
    using Stream = DuplexStream<Frontend::GroupStreamObject, Frontend::GroupStreamObject>;

    Task<> ConnectAndReceive(CancelToken cancel);
    Task<> Connect(CancelToken cancel);
    Task<> ReceiveMessages(CancelToken cancel);

    Frontend::GroupStreamObject _greeting;
    Callbacks _callbacks;
    std::optional<Stream> _stream;
    bool _isBroken = false;
    // Cancels the tasks of this stream when the stream is destroyed. This must be the last member, because
    // the tasks use the other members until they are cancelled.
    CancelSource _lifetime;
};

}  // namespace Orvanta
