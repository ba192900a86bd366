#pragma once

#include <span>
#include <tuple>
#include <utility>

#include "core/TypeName.h"
#include "network/Argument.h"
#include "network/Bytes.h"

namespace Orvanta {

class NetworkBehaviour;

// `From` says which peers may send a remote call, and `To` on which peers it runs.
enum class From { Authority, InputAuthority, Anyone };
enum class To { All, Authority, InputAuthority };

// Describes a remote call of a behaviour.
struct CallInfo {
    std::string_view Name;
    From Sender;
    To Target;
    void (*Validate)(ByteReader& arguments);  // throws if they are invalid, before the call is forwarded
    void (*Run)(NetworkBehaviour&, ByteReader& arguments);
};

// The maximum size of a call's arguments in bytes. Larger calls aren't sent.
inline constexpr size_t MaxArgumentBytes = 512;

class AnyRemoteCall {
protected:
    AnyRemoteCall(NetworkBehaviour& owner, CallInfo info);
    // Sends the call if this peer may do so. Returns true if the caller must also run the method on this
    // peer, at once.
    bool Send(const ByteWriter& arguments) const;
    NetworkBehaviour& Owner() const { return _owner; }

private:
    NetworkBehaviour& _owner;
    const uint8_t _index;  // in the owner's list of calls
};

template <auto Method>
class RemoteCall;

// Runs a method of the same behaviour on other peers:
//
//     void OnTaken(PlayerRef by);
//     RemoteCall<&OVCrown::OnTaken> RPC_OnTaken{this, From::Authority, To::All};
//
// Each call arrives once, and in the order of sending. If the sender is among the targets, the method runs
// there before the call returns.
template <class Self, class... Parameters, void (Self::*Method)(Parameters...)>
class RemoteCall<Method> final : public AnyRemoteCall {
public:
    RemoteCall(Self* owner, From sender, To target)
        : AnyRemoteCall(*owner, {MethodName<Method>(), sender, target, &Validate, &Run}) {}

    void operator()(std::decay_t<Parameters>... arguments) const {
        ByteWriter bytes;
        (detail::Argument<std::decay_t<Parameters>>::Write(bytes, arguments), ...);
        if (Send(bytes)) (static_cast<Self&>(Owner()).*Method)(std::move(arguments)...);
    }

private:
    static auto Read(ByteReader& from) {
        // With braces, the arguments are read from left to right. With parentheses, the order would be
        // unspecified.
        std::tuple<std::decay_t<Parameters>...> arguments{
            detail::Argument<std::decay_t<Parameters>>::Read(from)...};
        if (from.Remaining()) throw MalformedPacket("remote call with too many arguments");
        return arguments;
    }
    static void Validate(ByteReader& from) { Read(from); }
    static void Run(NetworkBehaviour& owner, ByteReader& from) {
        auto arguments = Read(from);
        std::apply([&](auto&... argument) { (static_cast<Self&>(owner).*Method)(std::move(argument)...); },
            arguments);
    }
};

}  // namespace Orvanta
