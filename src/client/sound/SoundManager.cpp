#include "sound/SoundManager.h"

#include <algorithm>

#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "sound/AudioOutput.h"
#include "sound/AudioSource.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Distances from the camera, in cells. Up to NearDistance, sounds have full volume. The player's own runner
// is always nearer. Beyond FarDistance, a sound is only heard if its row says `everywhere`.
constexpr float NearDistance = 24, FarDistance = 56;

constexpr int NothingPlayed = -1;  // returned by Play instead of an id

// Returns the name of the mixer's group for sounds of this type.
constexpr std::string_view GroupOf(AudioType type) {
    if (type == AudioType::Music) return "Music";
    if (type == AudioType::UISound) return "UI";
    return "SFX";
}

// Returns a silent clip of the maximum length. If there is no sound device, this clip replaces looping music,
// which would take long to synthesise.
Asset<AudioClip> Silence() {
    AudioClip clip;
    clip.Rate = 1;
    clip.Samples.resize(size_t(AudioClip::MaxSeconds));
    return std::make_shared<AudioClip>(std::move(clip));
}

// Returns null if the clip can't be loaded.
Task<Asset<AudioClip>> LoadClip(std::string key, bool isLoopingMusic) {
    if (isLoopingMusic && !Sound().IsOpen()) co_return Silence();
    try {
        const Task<Asset<AudioClip>> load = Assets().LoadAsync<AudioClip>(key);
        co_return co_await load;
    } catch (...) {
        LogCurrentException(Format("Can't load the sound {0}", key));
    }
    co_return nullptr;
}

// Returns an empty mixer if the file can't be loaded. The volume then doesn't depend on the sound's group.
Asset<AudioMixer> LoadMixer() {
    try {
        const Asset<AudioMixer> mixer = Assets().Load<AudioMixer>("mastermixer");
        for (const AudioType type : {AudioType::Music, AudioType::Sound, AudioType::UISound})
            if (!mixer->FindGroup(GroupOf(type)))
                ConsoleLog(
                    LogLevel::Error, Format("mastermixer.mixer.json has no group '{0}'", GroupOf(type)));
        return mixer;
    } catch (...) {
        LogCurrentException("Can't load the audio mixer");
    }
    return std::make_shared<AudioMixer>();
}

// Returns null if the object isn't a runner.
const OVHeroController* RunnerOf(const GameObject* on) {
    return on ? on->Get<OVHeroController>() : nullptr;
}

// Creates the object that plays the sound, as a part of `on` if that isn't null.
OVAudio& CreateAudio(const SoundData& sound, GameObject* on) {
    OVAudio& audio = GameObject::Create(sound.Key, on).Add<OVAudio>();
    audio.Sound = &sound;
    audio.StartTime = Time().UnscaledNow();
    const OVHeroController* runner = RunnerOf(on);
    const bool isFromOtherRunner = runner && !runner->IsLocal();
    if (isFromOtherRunner) audio.VolumeFactor = sound.OfOthers;
    return audio;
}

bool IsFromLocalRunner(const OVAudio& audio) {
    const OVHeroController* runner = RunnerOf(audio.Object().Parent());
    return runner && runner->IsLocal();
}

}  // namespace

SoundManager::SoundManager() : _mixer(LoadMixer()) {
    Sounds.Plug(*this);
    StartListening();
    LoadSoundInfos(_lifetime.Token());
}

SoundManager::~SoundManager() {
    Sounds.Unplug();
    for (OVAudio* audio : Playing()) audio->Object().DestroyNow();
}

// ------------------------------------------------------------------------------------------------ clips

// Loads all clips in the background, first the common ones, which each race needs. Loads one clip after the
// other, so that other assets needn't wait long. Does nothing with a driven clock, because the first frame
// would have to wait for all clips. Each clip is then loaded when it is first played.
Task<> SoundManager::LoadSoundInfos(CancelToken cancel) {
    if (Time().Driven()) co_return;
    for (const bool isCommon : {true, false})
        for (const auto& [id, sound] : DataManager::Sounds) {
            if (sound.CommonSound != isCommon) continue;
            const ClipTask clip = ClipOf(sound);
            co_await All(clip, cancel);
        }
}

SoundManager::ClipTask SoundManager::ClipOf(const SoundData& sound) {
    const auto [clip, isNew] = _clips.try_emplace(sound.Key);
    const bool isLoopingMusic = sound.Type == AudioType::Music && sound.Loop;
    if (isNew) clip->second = LoadClip(sound.Key, isLoopingMusic);
    return clip->second;
}

// ---------------------------------------------------------------------------------------------- playing

SoundManager::StartedAudio SoundManager::Start(SoundId id, SameClipPlayType type, GameObject* on) {
    const SoundData* sound = DataManager::GetSound(id);
    if (!sound || (on && !on->Active())) return {};
    const ClipTask clip = ClipOf(*sound);
    const bool hasFailedToLoad = clip.Done() && !clip.Result();
    if (hasFailedToLoad) return {};

    // The same clip may already be playing on this object. Depending on `type`, the new sound is played at
    // the same time (MultiPlay), not at all (Skip), or instead of the other one.
    std::optional<int> restartedId;  // a sound that restarts keeps its id
    for (OVAudio* playing : Playing()) {
        const bool isSameClip = playing->Sound->Key == sound->Key && playing->Object().Parent() == on;
        if (!isSameClip || type == SameClipPlayType::MultiPlay) continue;
        if (type == SameClipPlayType::Skip) return {.Audio = playing, .IsNew = false};
        playing->Stop();
        if (sound->Type == AudioType::Sound) restartedId = playing->AudioID;
    }

    OVAudio& audio = CreateAudio(*sound, on);
    audio.AudioID = restartedId ? *restartedId : _audioCount++;
    audio.Play(clip, _mixer->FindGroup(GroupOf(sound->Type)));
    _audios.push_back(&audio);
    return {.Audio = &audio, .IsNew = true};
}

// Places a sound in the world, so that its volume depends on the distance. Does nothing for music and clicks.
void SoundManager::PlaceInWorld(OVAudio& audio, float pitch) {
    const SoundData& sound = *audio.Sound;
    if (sound.Type != AudioType::Sound) return;
    AudioSource& source = audio.AudioSource();
    source.Spatial = true;
    source.MinDistance = NearDistance;
    source.MaxDistance = FarDistance;
    if (sound.Everywhere) source.Rolloff = AudioRolloff::Logarithmic;
    audio.Pitch = pitch;
    source.Pitch = pitch * (1 + LocalRandom().Float(-sound.PitchVariation, sound.PitchVariation));
    KeepLoudestOfEqualSounds(audio);
}

// Equal sounds that start in the same frame would add up to a bang, for example if five blocks turn at once.
// So this function stops all of them except one: the sound of the player's own runner, or else the loudest
// sound.
void SoundManager::KeepLoudestOfEqualSounds(OVAudio& audio) {
    if (audio.Sound->Loop) return;
    for (OVAudio* other : Playing()) {
        const bool isEqual =
            other->Sound == audio.Sound && other->StartTime == audio.StartTime && other->Pitch == audio.Pitch;
        if (other == &audio || !isEqual) continue;
        const bool isOwn = IsFromLocalRunner(audio), isOtherOwn = IsFromLocalRunner(*other);
        const bool isOtherLouder = other->AudioSource().Loudness() >= audio.AudioSource().Loudness();
        const bool isOtherKept = isOtherOwn || (isOtherLouder && !isOwn);
        if (isOtherKept) return audio.Stop();
        other->Stop();
    }
}

int SoundManager::Play(SoundId id, SameClipPlayType type) {
    const auto [audio, isNew] = Start(id, type, nullptr);
    return audio ? audio->AudioID : NothingPlayed;
}

int SoundManager::Play(SoundId id, Vector3 at, SameClipPlayType type) {
    const auto [audio, isNew] = Start(id, type, nullptr);
    if (!audio) return NothingPlayed;
    if (isNew) {
        audio->Object().SetPosition(at);
        PlaceInWorld(*audio);
    }
    return audio->AudioID;
}

int SoundManager::Play(SoundId id, GameObject& on, SameClipPlayType type, float pitch) {
    const auto [audio, isNew] = Start(id, type, &on);
    if (!audio) return NothingPlayed;
    if (isNew) PlaceInWorld(*audio, pitch);
    return audio->AudioID;
}

// --------------------------------------------------------------------------------------- what plays now

// Ignores music and clicks, which can't be stopped one by one.
void SoundManager::StopSound(int audioId) {
    for (OVAudio* audio : Playing())
        if (audio->AudioID == audioId && audio->Sound->Type == AudioType::Sound) audio->Stop();
}

void SoundManager::StopAll() {
    for (OVAudio* audio : Playing()) audio->Stop();
}

void SoundManager::StopAllMusic() {
    for (OVAudio* audio : Playing())
        if (audio->Sound->Type == AudioType::Music) audio->Stop();
}

void SoundManager::SetPitch(SoundId id, float pitch) {
    const SoundData* sound = DataManager::GetSound(id);
    for (OVAudio* audio : Playing())
        if (audio->Sound == sound) audio->AudioSource().Pitch = pitch;
}

std::vector<OVAudio*> SoundManager::Playing() {
    std::erase(_audios, nullptr);
    std::vector<OVAudio*> playing;
    for (const Ref<OVAudio>& audio : _audios) playing.push_back(audio.Get());
    return playing;
}

void SoundManager::OnEvent(const ClickEvent& click) {
    Play(click.AudioID ? SoundId(click.AudioID) : SoundId(SoundName::Click), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
