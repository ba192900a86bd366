#pragma once

#include <functional>
#include <optional>

#include "backend/calls/DuplexStream.h"
#include "calls/Group.h"
#include "tasks/Task.h"

namespace Orvanta {

// What the members of a party tell each other, as long as this lives. It opens with `first`, and again
// whenever the line breaks; the backend ends it when there is no party any more.
class GroupStream {
public:
    using Receiver = std::function<void(const Frontend::GroupStreamObject&)>;

    // `opening`: before `first` is said, each time. `breaking`: whenever the line has broken.
    GroupStream(Receiver receiver, Frontend::GroupStreamObject first, std::function<void()> opening = {},
        std::function<void()> breaking = {});

    bool IsOpen() const { return _line.has_value(); }
    bool IsBroken() const { return _isBroken; }

    // RpcError if it can't be told now.
    Task<> SendGroupRequest(Frontend::GroupNotificationType type, Frontend::GroupStreamObject request = {});

private:
    using Line = DuplexStream<Frontend::GroupStreamObject, Frontend::GroupStreamObject>;

    Task<> Run(CancelToken open);
    Task<> Connect(CancelToken open);
    Task<> Listen(CancelToken open);

    Receiver _receiver;
    Frontend::GroupStreamObject _first;
    std::function<void()> _opening, _breaking;
    std::optional<Line> _line;
    bool _isBroken = false;
    CancelSource _open;  // the last member: it ends what uses the others
};

}  // namespace Orvanta
