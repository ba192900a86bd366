#include "sound/VoiceMixer.h"

#define AL_ALEXT_PROTOTYPES  // declares the functions of the loopback device
#include <AL/al.h>
#include <AL/alext.h>

#include <cstdlib>
#include <numbers>

#include "core/Clock.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

namespace {

// OpenAL only mixes, and AudioDevice plays the result. Without this setting, OpenAL would also connect to the
// sound server, and the game couldn't start while the server doesn't respond.
[[maybe_unused]] const int driverResult = setenv("ALSOFT_DRIVERS", "null", /*overwrite=*/1);

// A sound that stops abruptly ends with a click. So the gain of its voice is first set to 0, which OpenAL
// does gradually, and the voice is stopped some frames later. Meanwhile, a new sound can use a spare voice.
constexpr int FadeOutFrames = 4;
constexpr size_t SpareVoices = 8;

// Returns the position of a source relative to the listener, with the axes of OpenAL: right, up and
// backwards. A source that isn't spatial is at the listener's own position, (0, 0, 0).
Vector3 PositionFromListener(const AudioSource& source) {
    const AudioListener* listener = AudioListener::Current();
    if (!source.Spatial || !listener) return {};
    const GameObject& ears = listener->Object();
    const Vector3 position = ears.Rotation().Inverse() * (source.Object().Position() - ears.Position());
    return {position.x, position.y, -position.z};
}

}  // namespace

VoiceMixer::VoiceMixer(size_t voiceCount) {
    // A loopback device isn't connected to loudspeakers. Render returns its output.
    _device = alcLoopbackOpenDeviceSOFT(nullptr);
    const ALCint settings[] = {ALC_FREQUENCY, AudioClip::DefaultRate, ALC_FORMAT_CHANNELS_SOFT,
        ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_HRTF_SOFT, ALC_FALSE, 0};
    _context = alcCreateContext(_device, settings);
    MakeCurrent();
    alDistanceModel(AL_NONE);  // AudioSource::Loudness already depends on the distance
    while (_voices.size() < voiceCount + SpareVoices) {
        Voice voice;
        alGenSources(1, &voice.Id);
        if (alGetError() != AL_NO_ERROR) break;            // OpenAL has no more voices
        alSourcei(voice.Id, AL_SOURCE_RELATIVE, AL_TRUE);  // positions come from PositionFromListener
        _voices.push_back(voice);
    }
}

VoiceMixer::~VoiceMixer() {
    MakeCurrent();
    for (Voice& voice : _voices) {
        Stop(voice);
        alDeleteSources(1, &voice.Id);
    }
    for (const auto& [clip, buffer] : _buffers) alDeleteBuffers(1, &buffer);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
}

void VoiceMixer::MakeCurrent() const {
    if (alcGetCurrentContext() != _context) alcMakeContextCurrent(_context);
}

void VoiceMixer::Play(std::span<AudioSource* const> sources) {
    MakeCurrent();
    // The spare voices are left for sounds that are still fading out.
    const size_t maxSources = _voices.size() > SpareVoices ? _voices.size() - SpareVoices : 0;
    sources = sources.first(std::min(sources.size(), maxSources));
    for (Voice& voice : _voices) {
        if (voice.IsFree()) continue;
        if (voice.IsFadingOut())
            ContinueFadeOut(voice);
        else if (!MustContinue(voice, sources))
            BeginFadeOut(voice);
    }
    for (AudioSource* source : sources) {
        if (Voice* voice = VoiceOf(*source))
            ApplySettings(*voice, *source);
        else
            Start(TakeLeastImportantVoice(), *source);
    }
}

// Returns true if the voice must go on playing its source. `sources` are the ones that should be heard now.
bool VoiceMixer::MustContinue(const Voice& voice, std::span<AudioSource* const> sources) {
    const AudioSource* source = voice.Source.Get();
    if (!source) return false;
    const bool isRestarted = source->_playNumber != voice.PlayNumber;
    if (isRestarted) return false;
    // The mixer lags slightly behind the game's clock. When a clip is over for the game, the mixer must still
    // play its last moments.
    return source->_hasReachedEnd || std::ranges::find(sources, source) != sources.end();
}

bool VoiceMixer::HasVoice(const AudioSource& source) const {
    return source.IsPlaying() && const_cast<VoiceMixer*>(this)->VoiceOf(source);
}

VoiceMixer::Voice* VoiceMixer::VoiceOf(const AudioSource& source) {
    for (Voice& voice : _voices)
        if (voice.Source == &source) return &voice;
    return nullptr;
}

// Returns a free voice if there is one. Otherwise, stops the voice whose sound matters least.
VoiceMixer::Voice& VoiceMixer::TakeLeastImportantVoice() {
    enum Importance { Free, FadingOut, Finishing, Playing };
    const auto importanceOf = [](const Voice& voice) {
        if (voice.IsFree()) return Free;
        if (voice.IsFadingOut()) return FadingOut;
        // The source still exists, since the voices of destroyed sources are fading out by now.
        const bool isNearlyOver = voice.Source->_hasReachedEnd;  // the mixer lags slightly behind the game
        return isNearlyOver ? Finishing : Playing;
    };
    Voice& voice = *std::ranges::min_element(_voices, {}, importanceOf);
    Stop(voice);
    return voice;
}

void VoiceMixer::Start(Voice& voice, AudioSource& source) {
    voice.Source = &source;
    voice.PlayNumber = source._playNumber;
    voice.Position = PositionFromListener(source);  // so that ApplySettings finds no movement
    ApplySettings(voice, source);
    alSourcei(voice.Id, AL_BUFFER, ALint(BufferOf(source._currentClip)));
    // A clip that gets its voice a little late still starts at its beginning. Otherwise, most of a short
    // sound would be missing.
    constexpr double maxLateness = 0.1;  // seconds
    const bool playsFromStart = !source._hasHadVoice && source._position < maxLateness;
    alSourcef(voice.Id, AL_SEC_OFFSET, playsFromStart ? 0 : float(source._position));
    // A sudden start in the middle of a clip would click. So the voice starts silently, and ApplySettings
    // sets its volume in the next frame.
    if (!playsFromStart) alSourcef(voice.Id, AL_GAIN, 0);
    alSourcePlay(voice.Id);
    source._hasHadVoice = true;
}

void VoiceMixer::ApplySettings(Voice& voice, const AudioSource& source) {
    constexpr float minPitch = 0.01f, maxPitch = 100;  // OpenAL doesn't allow a pitch of 0
    alSourcef(voice.Id, AL_GAIN, source.Loudness());
    alSourcef(voice.Id, AL_PITCH, std::clamp(source.Pitch, minPitch, maxPitch));
    alSourcei(voice.Id, AL_LOOPING, source.Loop);

    const Vector3 position = PositionFromListener(source);
    const Vector3 movement = position - voice.Position;  // since the last frame
    const float frameSeconds = Time().UnscaledDelta();
    const Vector3 velocity = frameSeconds > 0 ? movement * (source.DopplerLevel / frameSeconds) : Vector3();
    // Spread is how wide the sound is for the listener, as an angle. OpenAL needs the radius of a ball that
    // is as wide.
    constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;
    const float spread = std::clamp(source.Spread, 0.f, 180.f) * radiansPerDegree;
    const float ballRadius = position.Length() * std::sin(spread / 2);
    alSource3f(voice.Id, AL_POSITION, position.x, position.y, position.z);
    alSource3f(voice.Id, AL_VELOCITY, velocity.x, velocity.y, velocity.z);
    alSourcef(voice.Id, AL_SOURCE_RADIUS, ballRadius);
    voice.Position = position;
}

void VoiceMixer::BeginFadeOut(Voice& voice) {
    voice.FramesUntilSilent = FadeOutFrames;
    voice.Source = nullptr;  // if the source is heard again, it gets another voice
    alSourcef(voice.Id, AL_GAIN, 0);
}

void VoiceMixer::ContinueFadeOut(Voice& voice) {
    --voice.FramesUntilSilent;
    if (voice.FramesUntilSilent == 0) Stop(voice);
}

void VoiceMixer::Stop(Voice& voice) {
    alSourceStop(voice.Id);
    alSourcei(voice.Id, AL_BUFFER, 0);
    voice = {.Id = voice.Id};  // resets all other fields
}

unsigned VoiceMixer::BufferOf(const Asset<AudioClip>& clip) {
    if (const auto known = _buffers.find(clip); known != _buffers.end()) return known->second;
    DeleteUnusedBuffers();
    unsigned& buffer = _buffers[clip];
    alGenBuffers(1, &buffer);
    alBufferData(buffer, clip->Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, clip->Samples.data(),
        ALsizei(clip->Samples.size() * sizeof(int16_t)), clip->Rate);
    return buffer;
}

void VoiceMixer::DeleteUnusedBuffers() {
    std::erase_if(_buffers, [](const auto& entry) {
        const auto& [clip, buffer] = entry;
        if (!clip.expired()) return false;
        alGetError();  // clears earlier errors
        alDeleteBuffers(1, &buffer);
        return alGetError() == AL_NO_ERROR;  // a buffer that a voice still plays can't be deleted
    });
}

void VoiceMixer::Render(std::span<int16_t> samples) {
    alcRenderSamplesSOFT(_device, samples.data(), ALCsizei(samples.size() / 2));
}

}  // namespace Orvanta
