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

const PerGame<std::map<int, double>> lastPositions;  // in seconds, by row id, for rows with GoesOn

float DefaultFade(const SoundData& sound) {
    return sound.Type == AudioType::Music ? MusicFade : 0;
}

float PlayerVolume(const GameOptionSaveData& options, AudioType type) {
    const bool isMusic = type == AudioType::Music;
    if (options.MuteAll || (isMusic ? options.MuteMusic : options.MuteSound)) return 0;
    return float(options.GlobalVolume * (isMusic ? options.MusicVolume : options.SoundVolume)) / 10'000;
}

}  // namespace

void OVAudio::OnCreated() {
    _source = &Object().GetOrAdd<Orvanta::AudioSource>();
}

Routine OVAudio::Play(Task<Asset<AudioClip>> clip, std::shared_ptr<const AudioMixerGroup> output) {
    _source->Output = std::move(output);
    _source->Loop = Sound->Loop;
    _source->Priority = Sound->Type == AudioType::Music ? 0 : 128;
    _source->Clip = co_await clip;
    _isLoading = false;
    SetVolume(Sound->Volume * VolumeFactor, DefaultFade(*Sound));
    UpdateSourceVolume();
    _source->PlayDelayed(Sound->Delay, Sound->GoesOn ? (*lastPositions)[Sound->ID] : 0);
}

void OVAudio::Stop(float fadeOutSeconds) {
    _isStopping = true;
    SetVolume(0, fadeOutSeconds > 0 ? fadeOutSeconds : DefaultFade(*Sound));
    if (_isLoading || _fadeSeconds <= 0) Object().Destroy();
}

void OVAudio::SetVolume(float volume, float fadeSeconds) {
    _from = Volume();
    _to = std::clamp(volume, 0.f, 1.f);
    _fadeSeconds = fadeSeconds;
    _fadeStart = Time().UnscaledNow();
}

float OVAudio::Volume() const {
    const float passed = float(Time().UnscaledNow() - _fadeStart);
    return passed < _fadeSeconds ? Lerp(_from, _to, passed / _fadeSeconds) : _to;
}

void OVAudio::UpdateSourceVolume() {
    _source->Volume = Volume() * PlayerVolume(UserDataManager::Instance().GameOptionSaveData, Sound->Type);
}

void OVAudio::OnUpdate() {
    if (_isLoading) return;
    UpdateSourceVolume();
    if (Sound->Type == AudioType::Sound) Time().IsPaused ? _source->Pause() : _source->Resume();
    if (Sound->GoesOn) (*lastPositions)[Sound->ID] = _source->Position();
    if (!_source->IsPlaying() || (_isStopping && Volume() <= 0)) Object().Destroy();
}

}  // namespace Orvanta
