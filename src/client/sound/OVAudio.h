#pragma once

#include "core/Ref.h"
#include "data/sounds/SoundData.h"
#include "objects/Component.h"
#include "sound/AudioClip.h"
#include "sound/AudioMixer.h"
#include "tasks/Routine.h"

namespace Orvanta {

class AudioSource;

// Plays a row of the sound table. The volume is the product of the row's volume, the current fade and the
// player's settings. Destroys its object when the sound has ended.
class OVAudio final : public Component {
public:
    int AudioID = -1;
    const SoundData* Sound = nullptr;
    double StartTime = 0;    // the unscaled time at which the sound was requested
    float VolumeFactor = 1;  // a factor for the row's volume
    float Pitch = 1;         // the requested pitch, without the random variation

    // Starts when the clip is loaded.
    Routine Play(Task<Asset<AudioClip>> clip, std::shared_ptr<const AudioMixerGroup> output);
    void Stop(float fadeOutSeconds = -1);  // by default, fades out as usual for its type
    void SetVolume(float volume, float fadeSeconds);
    Orvanta::AudioSource& AudioSource() const { return *_source; }

private:
    void OnCreated() override;
    void OnUpdate() override;
    float Volume() const;
    void UpdateSourceVolume();

    Ref<Orvanta::AudioSource> _source;
    float _from = 0, _to = 0, _fadeSeconds = 0;
    double _fadeStart = 0;
    bool _isLoading = true;  // the clip isn't loaded yet
    bool _isStopping = false;
};

}  // namespace Orvanta
