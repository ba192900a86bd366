#pragma once

#include <map>
#include <vector>

#include "core/Ref.h"
#include "ports/Sounds.h"
#include "sound/AudioClip.h"
#include "sound/AudioMixer.h"

namespace Orvanta {

class AudioSource;

// Plays the rows of the sound table, as long as it lives.
class SoundManager final : public SoundPort {
public:
    SoundManager();
    ~SoundManager() override;
    SoundManager(const SoundManager&) = delete;
    SoundManager& operator=(const SoundManager&) = delete;

    int Play(int soundId, SameClipPlayType type) override;
    int Play(int soundId, Vector3 at, SameClipPlayType type) override;
    int Play(int soundId, GameObject& on, SameClipPlayType type, float pitch = 1) override;
    void StopSound(int audioId) override;
    void StopAll() override;
    void StopAllMusic() override;
    void SetPitch(int soundId, float pitch) override;

private:
    struct Playing {
        int AudioId, SoundId;
        Ref<AudioSource> Source;
    };

    Asset<AudioClip> ClipOf(int soundId);
    AudioSource* Start(int soundId, SameClipPlayType type, GameObject* on);
    void Stop(const Playing& playing);
    void ForgetEnded();

    std::map<int, Asset<AudioClip>> _clips;  // none where there is no such sound; the log has told of it
    std::vector<Playing> _playing;
    std::shared_ptr<const AudioMixer> _mixer;
    int _lastAudioId = 0;
};

}  // namespace Orvanta
