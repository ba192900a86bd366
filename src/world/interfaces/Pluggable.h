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
    Interface* operator->() const {
        return _target->PluggedIn ? _target->PluggedIn : &_target->DefaultImplementation;
    }

    void Plug(Interface& implementation) const { _target->PluggedIn = &implementation; }
    void Unplug() const { _target->PluggedIn = nullptr; }

private:
    struct Target {
        Interface DefaultImplementation;
        Interface* PluggedIn = nullptr;
    };
    PerGameInstance<Target> _target;
};

}  // namespace Orvanta
