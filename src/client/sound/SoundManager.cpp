#include "sound/SoundManager.h"

#include <algorithm>

#include "assets/Assets.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/sounds/SoundData.h"
#include "objects/GameObject.h"
#include "sound/AudioSource.h"

namespace Orvanta {

// Beyond this many cells nothing is heard; within the first few it is at full volume.
static constexpr float NearDistance = 12, FarDistance = 40;

SoundManager::SoundManager() : _mixer(Assets().Load<AudioMixer>("mastermixer")) {
    const std::vector<std::string> clips = Assets().Keys<AudioClip>();
    std::string missing;
    for (const auto& [id, sound] : DataManager::Sounds) {
        if (std::find(clips.begin(), clips.end(), sound.Key) == clips.end()) {
            _clips[id] = nullptr;
            missing += ' ' + sound.Key;
        } else if (sound.CommonSound) {
            ClipOf(id);
        }
    }
    if (!missing.empty())
        ConsoleLog(LogLevel::Warning, "These sounds aren't there and stay silent:" + missing);
    Sounds.Plug(*this);
}

SoundManager::~SoundManager() {
    Sounds.Unplug();
}

Asset<AudioClip> SoundManager::ClipOf(int soundId) {
    const auto known = _clips.find(soundId);
    if (known != _clips.end()) return known->second;
    Asset<AudioClip>& clip = _clips[soundId];
    try {
        clip = Assets().Load<AudioClip>(DataManager::Sounds[soundId].Key);
    } catch (...) {
        LogCurrentException(Format("Sound {0} stays silent", soundId));
    }
    return clip;
}

AudioSource* SoundManager::Start(int soundId, SameClipPlayType type, GameObject* on) {
    ForgetEnded();
    const auto same = [soundId](const Playing& playing) { return playing.SoundId == soundId; };
    if (type == SameClipPlayType::Skip && std::any_of(_playing.begin(), _playing.end(), same)) return nullptr;
    if (type == SameClipPlayType::StopAndPlay)
        for (const Playing& playing : _playing)
            if (same(playing)) Stop(playing);
    const Asset<AudioClip> clip = ClipOf(soundId);
    if (!clip) return nullptr;

    const SoundData& sound = DataManager::Sounds[soundId];
    AudioSource& source = GameObject::Create(sound.Key, on).Add<AudioSource>();
    source.Clip = clip;
    source.Output = _mixer->FindGroup(sound.Type == AudioType::Music     ? "Music"
                                      : sound.Type == AudioType::UISound ? "UI"
                                                                         : "SFX");
    source.Loop = sound.Loop;
    source.Volume = sound.Volume;
    source.MinDistance = NearDistance;
    source.MaxDistance = FarDistance;
    source.PlayDelayed(sound.Delay);
    _playing.push_back({++_lastAudioId, soundId, &source});
    return &source;
}

int SoundManager::Play(int soundId, SameClipPlayType type) {
    return Start(soundId, type, nullptr) ? _lastAudioId : -1;
}

int SoundManager::Play(int soundId, Vector3 at, SameClipPlayType type) {
    AudioSource* source = Start(soundId, type, nullptr);
    if (!source) return -1;
    source->Object().SetPosition(at);
    source->Spatial = true;
    return _lastAudioId;
}

int SoundManager::Play(int soundId, GameObject& on, SameClipPlayType type, float pitch) {
    AudioSource* source = Start(soundId, type, &on);
    if (!source) return -1;
    source->Spatial = true;
    source->Pitch = pitch;
    return _lastAudioId;
}

void SoundManager::StopSound(int audioId) {
    for (const Playing& playing : _playing)
        if (playing.AudioId == audioId) Stop(playing);
}

void SoundManager::StopAll() {
    for (const Playing& playing : _playing) Stop(playing);
}

void SoundManager::StopAllMusic() {
    for (const Playing& playing : _playing)
        if (DataManager::Sounds[playing.SoundId].Type == AudioType::Music) Stop(playing);
}

void SoundManager::SetPitch(int soundId, float pitch) {
    for (const Playing& playing : _playing)
        if (playing.SoundId == soundId && playing.Source) playing.Source->Pitch = pitch;
}

void SoundManager::Stop(const Playing& playing) {
    if (playing.Source) playing.Source->Stop();
}

void SoundManager::ForgetEnded() {
    std::erase_if(_playing, [](const Playing& playing) {
        if (playing.Source && playing.Source->IsPlaying()) return false;
        if (playing.Source) playing.Source->Object().Destroy();
        return true;
    });
}

}  // namespace Orvanta
