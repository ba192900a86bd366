#pragma once

#include "core/Ref.h"
#include "data/sounds/SoundData.h"
#include "objects/Component.h"
#include "sound/AudioClip.h"
#include "sound/AudioMixer.h"
#include "tasks/Routine.h"

namespace Orvanta {

class AudioSource;

// A row of the sound table while it plays. It is as loud as the row says, as its fade has come, and as the player wants
// it. When it has ended, its object goes.
class OVAudio final : public Component {
public:
    int AudioID = -1;
    const SoundData* Sound = nullptr;
    double Since = 0;  // in real time
    float Share = 1;   // of the row's volume
    float Pitch = 1;   // that was asked for, before it varies

    // As soon as the clip is there.
    Routine Play(Task<Asset<AudioClip>> clip, std::shared_ptr<const AudioMixerGroup> output);
    void Stop(float fadeOutSeconds = -1);  // else in its own time
    void SetVolume(float volume, float fadeSeconds);
    Orvanta::AudioSource& AudioSource() const { return *_source; }

private:
    void OnCreated() override;
    void OnUpdate() override;
    float Volume() const;
    void Adjust();

    Ref<Orvanta::AudioSource> _source;
    float _from = 0, _to = 0, _fadeSeconds = 0;
    double _fadeStart = 0;
    bool _waits = true;  // for its clip
    bool _stopping = false;
};

}  // namespace Orvanta
