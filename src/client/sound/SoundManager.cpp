#include "sound/SoundManager.h"

#include <algorithm>
#include <optional>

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

// Distances from the camera, in cells. Sounds up to NearDistance have full volume. Usually, the player's own
// runner is that near. Beyond FarDistance, a sound is only heard if its row in the sound table says
// `everywhere`.
constexpr float NearDistance = 24, FarDistance = 56;

constexpr int NothingPlayed = -1;  // returned by Play instead of an id

// Returns the name of the mixer's group for sounds of this type.
constexpr std::string_view GroupOf(AudioType type) {
    if (type == AudioType::Music) return "Music";
    if (type == AudioType::UISound) return "UI";
    return "SFX";
}

// Returns null if the clip can't be loaded. Looping music takes long to synthesise, so it is only loaded once
// there is a sound device.
Task<Asset<AudioClip>> LoadClip(std::string key, bool isLoopingMusic) {
    if (isLoopingMusic && !Sound().IsOpen()) co_await Until([] { return Sound().IsOpen(); });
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
const OVHeroController* RunnerOf(const GameObject* object) {
    return object ? object->Get<OVHeroController>() : nullptr;
}

// Creates the object that plays the sound, as a child of `parent` if that isn't null.
OVAudio& CreateAudio(const SoundData& sound, GameObject* parent) {
    OVAudio& audio = GameObject::Create(sound.Key, parent).Add<OVAudio>();
    audio.Sound = &sound;
    audio.StartTime = Time().UnscaledNow();
    const OVHeroController* runner = RunnerOf(parent);
    const bool isFromOtherRunner = runner && !runner->IsLocal();
    if (isFromOtherRunner) audio.VolumeFactor = sound.VolumeOfOthers;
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

// Loads all clips in the background, one after the other, so that other assets needn't wait long. Begins with
// the common clips, which each race needs. While there is no sound device, this waits at the first looping
// music. With a driven clock, as in tests, assets can't be loaded in the background. In both cases, the other
// clips are loaded when they are first played.
Task<> SoundManager::LoadSoundInfos(CancelToken cancel) {
    if (Time().Driven()) co_return;
    for (const bool isCommon : {true, false})
        for (const auto& [id, sound] : DataManager::Sounds) {
            if (sound.CommonSound != isCommon) continue;
            const ClipTask clip = ClipOf(sound);
            co_await Cancellable(clip, cancel);
        }
}

SoundManager::ClipTask SoundManager::ClipOf(const SoundData& sound) {
    const auto [clip, isNew] = _clips.try_emplace(sound.Key);
    const bool isLoopingMusic = sound.Type == AudioType::Music && sound.Loop;
    if (isNew) clip->second = LoadClip(sound.Key, isLoopingMusic);
    return clip->second;
}

// ---------------------------------------------------------------------------------------------- playing

// Plays the sound as a part of the object `parent`, or of the scene if `parent` is null. If the same clip is
// already playing there, `policy` says whether both play at the same time (MultiPlay), only the previous
// sound continues (Skip), or the new sound replaces it (StopAndPlay).
SoundManager::StartedAudio SoundManager::Start(SoundId id, SameClipPlayType policy, GameObject* parent) {
    const SoundData* sound = DataManager::GetSound(id);
    if (!sound || (parent && !parent->Active())) return {};
    const ClipTask clip = ClipOf(*sound);
    const bool hasFailedToLoad = clip.Done() && !clip.Result();
    if (hasFailedToLoad) return {};

    const std::vector<OVAudio*> previousAudios = PlayingOn(parent, sound->Key);  // they play the same clip
    if (policy == SameClipPlayType::Skip && !previousAudios.empty())
        return {.Audio = previousAudios.front(), .IsNew = false};
    std::optional<int> replacedId;
    if (policy == SameClipPlayType::StopAndPlay)
        for (OVAudio* previousAudio : previousAudios) {
            replacedId = previousAudio->AudioID;
            previousAudio->Stop();
        }

    OVAudio& audio = CreateAudio(*sound, parent);
    // An effect takes over the id of the effect that it replaces, so that StopSound still finds it. Music and
    // clicks can't be stopped by their id.
    const bool takesOverId = replacedId && sound->IsEffect();
    audio.AudioID = takesOverId ? *replacedId : _audioCount++;  // _audioCount is the next free id
    audio.Play(clip, _mixer->FindGroup(GroupOf(sound->Type)));
    _audios.push_back(&audio);
    return {.Audio = &audio, .IsNew = true};
}

// Places a sound in the world, so that its volume depends on the distance. Also sets its pitch, with a random
// variation. Does nothing for music and clicks.
void SoundManager::PlaceInWorld(OVAudio& audio, float pitch) {
    const SoundData& sound = *audio.Sound;
    if (!sound.IsEffect()) return;
    AudioSource& source = audio.AudioSource();
    source.Spatial = true;
    source.MinDistance = NearDistance;
    source.MaxDistance = FarDistance;
    // The usual rolloff makes a sound silent beyond MaxDistance. With this one, it is only quieter there.
    if (sound.AudibleEverywhere) source.Rolloff = AudioRolloff::InverseDistance;
    audio.Pitch = pitch;  // without the variation, so that KeepLoudestOfEqualSounds recognises equal sounds
    source.Pitch = pitch * (1 + LocalRandom().Float(-sound.PitchVariation, sound.PitchVariation));
}

// Equal effects that start in the same frame would add up to a bang, for example if five blocks turn at once.
// So each new effect is compared with the others, and only one keeps playing: the effect of the player's own
// runner, or else the loudest effect.
void SoundManager::KeepLoudestOfEqualSounds(OVAudio& newAudio) {
    if (!newAudio.Sound->IsEffect() || newAudio.Sound->Loop) return;
    for (OVAudio* other : Playing()) {
        const bool isEqual = other->Sound == newAudio.Sound && other->StartTime == newAudio.StartTime &&
                             other->Pitch == newAudio.Pitch;
        if (other == &newAudio || !isEqual) continue;
        const bool isLouder = newAudio.AudioSource().Loudness() > other->AudioSource().Loudness();
        const bool replacesOther = !IsFromLocalRunner(*other) && (IsFromLocalRunner(newAudio) || isLouder);
        if (!replacesOther) return newAudio.Stop();
        other->Stop();
    }
}

int SoundManager::Play(SoundId id, SameClipPlayType policy) {
    const auto [audio, isNew] = Start(id, policy, /*parent=*/nullptr);
    return audio ? audio->AudioID : NothingPlayed;
}

int SoundManager::Play(SoundId id, Vector3 at, SameClipPlayType policy) {
    const auto [audio, isNew] = Start(id, policy, /*parent=*/nullptr);
    if (!audio) return NothingPlayed;
    if (isNew) {
        audio->Object().SetPosition(at);
        PlaceInWorld(*audio);
        KeepLoudestOfEqualSounds(*audio);
    }
    return audio->AudioID;
}

int SoundManager::Play(SoundId id, GameObject& on, SameClipPlayType policy, float pitch) {
    const auto [audio, isNew] = Start(id, policy, &on);
    if (!audio) return NothingPlayed;
    if (isNew) {
        PlaceInWorld(*audio, pitch);
        KeepLoudestOfEqualSounds(*audio);
    }
    return audio->AudioID;
}

// --------------------------------------------------------------------------------------- what plays now

// Stops the effect with this id. Music and clicks can't be stopped by their id.
void SoundManager::StopSound(int audioId) {
    for (OVAudio* audio : Playing())
        if (audio->AudioID == audioId && audio->Sound->IsEffect()) audio->Stop();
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

std::vector<OVAudio*> SoundManager::PlayingOn(const GameObject* parent, const std::string& clipKey) {
    std::vector<OVAudio*> playing = Playing();
    std::erase_if(playing, [&](const OVAudio* audio) {
        return audio->Sound->Key != clipKey || audio->Object().Parent() != parent;
    });
    return playing;
}

void SoundManager::OnEvent(const ClickEvent& click) {
    Play(click.AudioID ? SoundId(click.AudioID) : SoundId(SoundName::Click), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta
