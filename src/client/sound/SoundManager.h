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

// Plays the rows of the sound table. A playing sound belongs to the scene or to the object that it comes
// from, and ends with it.
class SoundManager final : public SoundInterface, Listener<ClickEvent> {
public:
    SoundManager();
    ~SoundManager() override;
    SoundManager(const SoundManager&) = delete;
    SoundManager& operator=(const SoundManager&) = delete;

    int Play(SoundId id, SameClipPlayType type) override;
    int Play(SoundId id, Vector3 at, SameClipPlayType type) override;
    int Play(SoundId id, GameObject& on, SameClipPlayType type, float pitch = 1) override;
    void StopSound(int audioId) override;
    void StopAll() override;
    void StopAllMusic() override;
    void SetPitch(SoundId id, float pitch) override;

private:
    using ClipTask = Task<Asset<AudioClip>>;

    void OnEvent(const ClickEvent& click) override;

    Task<> LoadSoundInfos(CancelToken cancel);
    ClipTask ClipOf(const SoundData& sound);
    // Returns the audio that plays the sound, and whether it is new. Null if nothing is played.
    std::pair<OVAudio*, bool> Start(SoundId id, SameClipPlayType type, GameObject* on);
    void PlaceInWorld(OVAudio& audio, float pitch = 1);
    void KeepLoudestOfEqualSounds(OVAudio& audio);
    std::vector<OVAudio*> Playing();

    // By key. The result is null if the clip couldn't be loaded, which has been logged.
    std::map<std::string, ClipTask> _clips;
    std::vector<Ref<OVAudio>> _audios;
    std::shared_ptr<const AudioMixer> _mixer;
    int _audioCount = 0;
    CancelSource _lifetime;
};

}  // namespace Orvanta
