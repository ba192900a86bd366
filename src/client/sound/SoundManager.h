#pragma once

#include <map>
#include <vector>

#include "core/Ref.h"
#include "events/EventBus.h"
#include "interfaces/Sounds.h"
#include "screens/ClickEvent.h"
#include "sound/AudioClip.h"
#include "sound/AudioMixer.h"
#include "sound/OVAudio.h"

namespace Orvanta {

// Plays the sounds of the sound table. Each playing sound belongs to a scene or an object, and ends when this
// is destroyed.
class SoundManager final : public SoundInterface, Listener<ClickEvent> {
public:
    SoundManager();
    ~SoundManager() override;
    SoundManager(const SoundManager&) = delete;
    SoundManager& operator=(const SoundManager&) = delete;

    int Play(SoundId id, SameClipPlayType policy) override;
    int Play(SoundId id, Vector3 at, SameClipPlayType policy) override;
    int Play(SoundId id, GameObject& on, SameClipPlayType policy, float pitch = 1) override;
    void StopSound(int audioId) override;
    void StopAll() override;
    void StopAllMusic() override;
    void SetPitch(SoundId id, float pitch) override;

private:
    using ClipTask = Task<Asset<AudioClip>>;

    void OnEvent(const ClickEvent& click) override;

    struct StartedAudio {
        OVAudio* Audio = nullptr;  // plays the sound; null if nothing is played
        bool IsNew = false;        // false if the sound was already playing, and continues
    };

    Task<> LoadSoundInfos(CancelToken cancel);
    ClipTask ClipOf(const SoundData& sound);
    StartedAudio Start(SoundId id, SameClipPlayType policy, GameObject* parent);
    void PlaceInWorld(OVAudio& audio, float pitch = 1);
    void KeepLoudestOfEqualSounds(OVAudio& newAudio);
    std::vector<OVAudio*> Playing();
    std::vector<OVAudio*> PlayingOn(const GameObject* parent, const std::string& clipKey);

    // The clips by their keys. The result of a task is null if the clip couldn't be loaded.
    std::map<std::string, ClipTask> _clips;
    std::vector<Ref<OVAudio>> _audios;  // includes sounds that have ended; use Playing instead
    std::shared_ptr<const AudioMixer> _mixer;
    int _audioCount = 0;  // the id of the next new sound
    CancelSource _lifetime;
};

}  // namespace Orvanta
