#pragma once

#include "core/GameInstance.h"

namespace Orvanta {

// Where the world reaches up to what it must not include. Until somebody plugs in, the interface's own silent
// forms answer, so the world runs alone:
//
//     inline const Pluggable<SoundInterface> Sounds;      // in the world
//     Sounds->Play(SoundName::Boost, SameClipPlayType::Skip);
//     Sounds.Plug(soundManager);                // in the client, for the current peer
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
