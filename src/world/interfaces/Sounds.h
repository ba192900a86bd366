#pragma once

#include "core/Vector.h"
#include "data/sounds/SoundId.h"
#include "interfaces/Pluggable.h"

namespace Orvanta {

class GameObject;

// What Play does if the clip of the sound is already playing: it plays both (MultiPlay), restarts the clip
// (StopAndPlay), or only lets the earlier sound continue (Skip).
enum class SameClipPlayType { MultiPlay, StopAndPlay, Skip };

// Plays the sounds of the table Sounds. Play returns an id for StopSound, or -1 if nothing is played.
class SoundInterface {
public:
    virtual ~SoundInterface() = default;
    virtual int Play(SoundId, SameClipPlayType) { return -1; }
    virtual int Play(SoundId, Vector3 /*at*/, SameClipPlayType) { return -1; }
    virtual int Play(SoundId, GameObject& /*on*/, SameClipPlayType, float /*pitch*/ = 1) { return -1; }
    virtual void StopSound(int /*audioId*/) {}
    virtual void StopAll() {}
    virtual void StopAllMusic() {}
    virtual void SetPitch(SoundId, float /*pitch*/) {}  // changes the sound wherever it is playing now
};

inline const Pluggable<SoundInterface> Sounds;

}  // namespace Orvanta
