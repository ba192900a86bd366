#include "sound/OVAudio.h"

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "objects/GameObject.h"
#include "sound/AudioSource.h"

namespace Orvanta {

REGISTER_COMPONENT(OVAudio)

namespace {

constexpr float MusicFade = 1;  // seconds; other sounds don't fade

// Where the sounds with the setting ResumesAtLastPosition have stopped, in seconds from their beginning. The
// keys are the ids of the sounds.
PerGameInstance<std::map<int, double>> lastPositions;

float FadeSecondsOf(const SoundData& sound) {
    return sound.Type == AudioType::Music ? MusicFade : 0;
}

float PlayerVolume(const GameOptionSaveData& options, AudioType type) {
    const bool isMusic = type == AudioType::Music;
    const bool isMuted = options.MuteAll || (isMusic ? options.MuteMusic : options.MuteSound);
    if (isMuted) return 0;
    const int typeVolume = isMusic ? options.MusicVolume : options.SoundVolume;
    return float(options.GlobalVolume * typeVolume) / 10'000;  // both volumes are percentages
}

}  // namespace

void OVAudio::OnCreated() {
    _source = &Object().GetOrAdd<Orvanta::AudioSource>();
}

Routine OVAudio::Play(Task<Asset<AudioClip>> clip, std::shared_ptr<const AudioMixerGroup> output) {
    _source->Output = std::move(output);
    _source->Loop = Sound->Loop;
    constexpr int highestPriority = 0, normalPriority = 128;
    _source->Priority = Sound->Type == AudioType::Music ? highestPriority : normalPriority;
    _source->Clip = co_await clip;
    _isLoading = false;
    SetVolume(Sound->Volume * VolumeFactor, FadeSecondsOf(*Sound));
    UpdateSourceVolume();  // now, because the sound may begin before the next OnUpdate
    const double startPosition = Sound->ResumesAtLastPosition ? (*lastPositions)[Sound->ID] : 0;
    _source->PlayDelayed(Sound->Delay, startPosition);
}

void OVAudio::Stop() {
    _isStopping = true;
    SetVolume(0, FadeSecondsOf(*Sound));
    const bool fadesOut = !_isLoading && _fadeSeconds > 0;
    if (!fadesOut) Object().Destroy();  // otherwise, OnUpdate does this after the fade
}

void OVAudio::SetVolume(float volume, float fadeSeconds) {
    _fadeFrom = Volume();
    _fadeTo = std::clamp(volume, 0.f, 1.f);
    _fadeSeconds = fadeSeconds;
    _fadeStart = Time().UnscaledNow();
}

float OVAudio::Volume() const {
    const float passedSeconds = float(Time().UnscaledNow() - _fadeStart);
    const bool isFading = passedSeconds < _fadeSeconds;
    return isFading ? Lerp(_fadeFrom, _fadeTo, passedSeconds / _fadeSeconds) : _fadeTo;
}

void OVAudio::UpdateSourceVolume() {
    _source->Volume = Volume() * PlayerVolume(UserDataManager::Instance().GameOptionSaveData, Sound->Type);
}

void OVAudio::OnUpdate() {
    if (_isLoading) return;
    UpdateSourceVolume();
    if (Sound->IsEffect()) {  // music and clicks continue while the game is paused
        if (Time().IsPaused)
            _source->Pause();
        else
            _source->Resume();
    }
    if (Sound->ResumesAtLastPosition) (*lastPositions)[Sound->ID] = _source->Position();
    const bool hasEnded = !_source->IsPlaying();  // a paused source also counts as playing
    const bool hasFadedOut = _isStopping && Volume() <= 0;
    if (hasEnded || hasFadedOut) Object().Destroy();
}

}  // namespace Orvanta
