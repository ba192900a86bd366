#pragma once

#include "core/GameInstance.h"

namespace Orvanta {

// A global through which this layer calls an interface that a higher layer implements. Until an
// implementation is plugged in, calls go to the interface class itself, whose functions do nothing or return
// defaults. So the world can run without the other layers:
//
//     inline const Pluggable<SoundInterface> Sounds;  // in the world
//     Sounds->Play(SoundName::Boost, SameClipPlayType::Skip);
//     Sounds.Plug(soundManager);                      // in the client, for the current game instance
template <class Interface>
class Pluggable {
public:
    Interface* operator->() const { return _socket->plugged ? _socket->plugged : &_socket->silent; }

    void Plug(Interface& interface) const { _socket->plugged = &interface; }
    void Unplug() const { _socket->plugged = nullptr; }

private:
    struct Socket {
        Interface silent;
        Interface* plugged = nullptr;
    };
    PerGame<Socket> _socket;
};

}  // namespace Orvanta
