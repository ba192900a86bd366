#pragma once

#include "core/Vector.h"
#include "objects/Component.h"
#include "sound/AudioClip.h"

namespace Orvanta {

struct AudioMixerGroup;

// How a sound gets quieter between its two distances, within the first of which it is at full volume.
enum class AudioRolloff {
    Linear,       // evenly, down to silence at the second
    Logarithmic,  // half as loud at twice the distance, and no quieter beyond the second
};

// Plays a clip, one at a time, and carries it along with its object.
//
//     AudioSource& steps = runner.Add<AudioSource>();
//     steps.Clip = Assets().Load<AudioClip>("sounds/steps");
//     steps.Loop = steps.Spatial = true;
//     steps.Play();
//
// It runs by the game's clock whether or not anybody hears it, so rules and tests need no loudspeakers. It stops
// when it is disabled.
class AudioSource final : public Component {
public:
    // May all be changed while it plays; only the clip waits for the next Play.
    Asset<AudioClip> Clip;
    std::shared_ptr<const AudioMixerGroup> Output;  // none: as it is
    bool Loop = false, Mute = false;
    float Volume = 1;
    float Pitch = 1;     // 2 is an octave higher, and over in half the time
    int Priority = 128;  // when there is too much to hear, the lowest numbers are heard: 0 for music

    bool Spatial = false;  // heard from where its object is
    AudioRolloff Rolloff = AudioRolloff::Linear;
    float MinDistance = 1, MaxDistance = 500;
    float Spread = 0;        // degrees that it takes up around the listener
    float DopplerLevel = 0;  // 1 bends the pitch of what passes as in the air

    void Play() { PlayDelayed(0); }                         // from the beginning
    void PlayDelayed(double seconds, double position = 0);  // or from so many seconds into the clip
    void Stop();
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }

    bool IsPlaying() const { return bool(_playing); }  // also while it is paused or delayed
    bool IsPaused() const { return _paused && _playing; }
    double Position() const { return _position; }  // seconds into the clip

    // What arrives at the listener, from 0 to 1.
    float Loudness() const;

private:
    friend class AudioDevice;
    friend class AudioOutput;

    bool IsSounding() const { return _playing && !_paused && _delay <= 0; }

    void OnDisabled() override { Stop(); }
    void OnLateUpdate() override;

    Asset<AudioClip> _playing;
    double _position = 0, _delay = 0;
    double _since = 0;    // when the position was right
    uint32_t _plays = 0;  // tells one play from the next
    bool _paused = false;
    bool _ranOut = false;  // the last play came to its end
    bool _heard = false;   // it has had a voice

    TEMPLATE_FIELDS(Clip, Loop, Mute, Volume, Pitch, Priority, Spatial, Rolloff, MinDistance, MaxDistance,
        Spread, DopplerLevel)
};

}  // namespace Orvanta
