#include "network/RemoteCall.h"

#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkObject.h"
#include "network/session/Session.h"

namespace Orvanta {

AnyRemoteCall::AnyRemoteCall(NetworkBehaviour& owner, CallInfo info)
    : _owner(owner),
      _index(uint8_t(owner._calls.size())) {
    owner._calls.push_back(info);
}

bool AnyRemoteCall::Send(const ByteWriter& arguments) const {
    const CallInfo& info = _owner._calls[_index];
    NetworkObject* object = _owner.NetObject();
    const auto refuse = [&](const char* why) {
        ConsoleLog(LogLevel::Error, std::string(info.Name) + " is not sent: " + why);
        return false;
    };
    if (!object) return refuse("its object is not spawned");
    if (arguments.Size() > LongestCall) return refuse("its arguments take more than 512 bytes");
    Session& session = object->GetSession();
    if (!session.IsForward()) return false;  // the call was sent when this tick ran for the first time
    const auto& behaviours = object->Behaviours();
    const auto place = std::find(behaviours.begin(), behaviours.end(), &_owner);
    return session.SendCall(
        *object, {object->Id(), uint8_t(place - behaviours.begin()), _index}, info, arguments.Bytes());
}

}  // namespace Orvanta
