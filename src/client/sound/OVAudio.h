#pragma once

#include "core/Ref.h"
#include "data/sounds/SoundData.h"
#include "objects/Component.h"
#include "sound/AudioClip.h"
#include "sound/AudioMixer.h"
#include "tasks/Routine.h"

namespace Orvanta {

class AudioSource;

// Plays a sound from the sound table. Its volume is the product of the volume in the table, the current fade
// and the player's settings. Destroys its own object when the sound has ended.
class OVAudio final : public Component {
public:
    int AudioID = -1;  // identifies the sound for StopSound; see SoundInterface
    const SoundData* Sound = nullptr;
    double StartTime = 0;    // the unscaled time at which the sound was requested
    float VolumeFactor = 1;  // multiplied by the row's volume
    float Pitch = 1;         // the requested pitch, without the random variation

    // Starts the sound when the clip is loaded.
    Routine Play(Task<Asset<AudioClip>> clip, std::shared_ptr<const AudioMixerGroup> output);
    void Stop();  // music fades out, other sounds end at once
    void SetVolume(float volume, float fadeSeconds);
    Orvanta::AudioSource& AudioSource() const { return *_source; }

private:
    void OnCreated() override;
    void OnUpdate() override;
    float Volume() const;
    void UpdateSourceVolume();

    Ref<Orvanta::AudioSource> _source;
    float _fadeFrom = 0, _fadeTo = 0;  // the volumes between which the sound fades
    float _fadeSeconds = 0;            // duration of the fade
    double _fadeStart = 0;             // the unscaled time at which the fade began
    bool _isLoading = true;            // the clip isn't loaded yet
    bool _isStopping = false;
};

}  // namespace Orvanta
