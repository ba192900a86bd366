#pragma once

#include "core/Vector.h"
#include "objects/Component.h"
#include "sound/AudioClip.h"

namespace Orvanta {

struct AudioMixerGroup;

// How a spatial source gets quieter with its distance from the listener. Up to MinDistance it has full
// volume.
enum class AudioRolloff {
    Linear,           // evenly, until it is silent at MaxDistance
    InverseDistance,  // half as loud at twice the distance, but no quieter beyond MaxDistance
};

// Plays one clip at a time. If the source is spatial, the sound moves with its object.
//
//     AudioSource& steps = runner.Add<AudioSource>();
//     steps.Clip = Assets().Load<AudioClip>("sounds/steps");
//     steps.Loop = steps.Spatial = true;
//     steps.Play();
//
// The position in the clip follows the game's unscaled clock, even without a sound device. So game rules and
// tests don't depend on a sound device. A source stops when it is disabled.
class AudioSource final : public Component {
public:
    // All settings can be changed while the source plays. They take effect at once, except for Clip: a new
    // clip is used from the next Play on.
    Asset<AudioClip> Clip;
    std::shared_ptr<const AudioMixerGroup> Output;  // null means that only Volume counts
    bool Loop = false, Mute = false;
    float Volume = 1;
    float Pitch = 1;     // 2 plays an octave higher, in half the time
    int Priority = 128;  // if too many sources play, only those with the lowest numbers are heard

    bool Spatial = false;  // the sound comes from the position of the object
    AudioRolloff Rolloff = AudioRolloff::Linear;
    float MinDistance = 1, MaxDistance = 500;
    float Spread = 0;        // the width of the sound's origin, as an angle in degrees; 0 is a point
    float DopplerLevel = 0;  // strength of the Doppler effect: 1 is realistic, 0 switches it off

    void Play() { PlayDelayed(0); }
    // Waits for `delay` seconds, then plays the clip from `startPosition` on, which is also in seconds.
    void PlayDelayed(double delay, double startPosition = 0);
    void Stop();
    void Pause() { _paused = true; }
    void Resume() { _paused = false; }

    bool IsPlaying() const { return bool(_currentClip); }  // also while it is paused or delayed
    bool IsPaused() const { return _paused && _currentClip; }
    double Position() const { return _position; }  // seconds into the clip

    // Returns the volume at the listener, from 0 to 1. It depends on Mute, Volume, Output and the distance.
    float Loudness() const;

private:
    friend class AudioOutput;
    friend class VoiceMixer;

    bool IsSounding() const { return _currentClip && !_paused && _delay <= 0; }

    void OnDisabled() override { Stop(); }
    void OnLateUpdate() override;

    Asset<AudioClip> _currentClip;
    double _position = 0;        // seconds into the clip
    double _delay = 0;           // seconds until the clip starts
    double _lastUpdateTime = 0;  // when _position was last updated
    uint32_t _playNumber = 0;    // changes with each Play, so that the mixer notices a restart
    bool _paused = false;
    bool _hasReachedEnd = false;  // whether the clip has ended by itself
    bool _hasHadVoice = false;    // whether the mixer has played the clip since the last Play

    TEMPLATE_FIELDS(Clip, Loop, Mute, Volume, Pitch, Priority, Spatial, Rolloff, MinDistance, MaxDistance,
        Spread, DopplerLevel)
};

}  // namespace Orvanta
