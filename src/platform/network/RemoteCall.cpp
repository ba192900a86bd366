/*
 * Numbers each remote call within its behaviour, and hands a call to the session as an address
 * plus argument bytes.
 */
#include "network/RemoteCall.h"

#include "core/Log.h"
#include "core/Text.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkObject.h"
#include "network/session/Session.h"

namespace Orvanta {

AnyRemoteCall::AnyRemoteCall(NetworkBehaviour& owner, CallInfo info)
    : _owner(owner),
      _index(uint8_t(owner._calls.size())) {
    // The initializer took _index from the size before this push, so the first call gets 0 and the
    // second 1.
    owner._calls.push_back(info);
}

bool AnyRemoteCall::Send(const ByteWriter& arguments) const {
    const CallInfo& info = _owner._calls[_index];
    NetworkObject* object = _owner.NetObject();
    const auto fail = [&](const std::string& reason) {
        ConsoleLog(LogLevel::Error, Format("Can't send the remote call {0}: {1}", info.Name, reason));
        return false;
    };
    if (!object) return fail("its object isn't spawned");
    if (arguments.Size() > MaxArgumentBytes)
        return fail(Format("its arguments take more than {0} bytes", MaxArgumentBytes));
    Session& session = object->GetSession();
    const bool wasSentBefore = session.IsRerunningTicks();  // when this tick ran for the first time
    // Returning false also keeps operator() from running the method on this peer again when the
    // tick is rerun.
    if (wasSentBefore) return false;
    const auto& behaviours = object->Behaviours();
    // The address holds the behaviour's position in this list, because a pointer would mean
    // nothing on another peer.
    const auto behaviourIndex =
        uint8_t(std::find(behaviours.begin(), behaviours.end(), &_owner) - behaviours.begin());
    const CallAddress address{.Object = object->Id(), .Behaviour = behaviourIndex, .Call = _index};
    return session.SendCall(*object, address, info, arguments.Bytes());
}

}  // namespace Orvanta
