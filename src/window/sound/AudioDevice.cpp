#include "sound/AudioDevice.h"

#define AL_ALEXT_PROTOTYPES  // declares the functions of the loopback device
#include <AL/al.h>
#include <AL/alext.h>

#include <numbers>

#include "core/Clock.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

namespace {

constexpr int Rate = AudioClip::UsualRate;

// A sound that is cut off suddenly clicks. So its gain is set to 0, which OpenAL does gradually, and its
// voice is stopped some frames later. Meanwhile, the next sound gets a spare voice.
constexpr int FramesToFade = 4;
constexpr size_t SpareVoices = 8;

// Returns the position of a source relative to the listener, with the axes of OpenAL: right, up and
// backwards. Returns the listener's own position if the source isn't spatial.
Vector3 PlaceOf(const AudioSource& source) {
    const AudioListener* listener = AudioListener::Current();
    if (!source.Spatial || !listener) return {};
    const GameObject& ears = listener->Object();
    const Vector3 place = ears.Rotation().Inverse() * (source.Object().Position() - ears.Position());
    return {place.x, place.y, -place.z};
}

}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::Open(Kind kind, size_t voices) {
    const bool records = kind == Kind::Recorder;
    const ALCint forRecorder[] = {ALC_FREQUENCY, Rate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
        ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, 0};
    const ALCint forLoudspeakers[] = {ALC_FREQUENCY, Rate, ALC_HRTF_SOFT, ALC_FALSE, 0};
    ALCdevice* device = records ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    if (!device) return nullptr;
    ALCcontext* context = alcCreateContext(device, records ? forRecorder : forLoudspeakers);
    if (context) return std::unique_ptr<AudioDevice>(new AudioDevice(device, context, voices));
    alcCloseDevice(device);
    return nullptr;
}

AudioDevice::AudioDevice(ALCdevice* device, ALCcontext* context, size_t voices)
    : _device(device),
      _context(context) {
    MakeCurrent();
    alDistanceModel(AL_NONE);  // AudioSource::Loudness already depends on the distance
    while (_voices.size() < voices + SpareVoices) {
        Voice voice;
        alGenSources(1, &voice.Id);
        if (alGetError() != AL_NO_ERROR) break;  // the device has no more voices
        alSourcei(voice.Id, AL_SOURCE_RELATIVE, AL_TRUE);
        _voices.push_back(voice);
    }
}

AudioDevice::~AudioDevice() {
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

void AudioDevice::MakeCurrent() const {
    if (alcGetCurrentContext() != _context) alcMakeContextCurrent(_context);
}

bool AudioDevice::Lost() const {
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(_device, ALC_CONNECTED, 1, &connected);
    return !connected;
}

void AudioDevice::Play(std::span<AudioSource* const> sources) {
    MakeCurrent();
    sources = sources.first(std::min(sources.size(), std::max(_voices.size(), SpareVoices) - SpareVoices));
    for (Voice& voice : _voices) {
        const AudioSource* source = voice.Source.Get();
        const bool wanted = std::find(sources.begin(), sources.end(), source) != sources.end();
        // The device plays a moment later than the game's clock, so it may finish a clip that has ended
        // there.
        const bool goesOn = source && source->_plays == voice.Play && (wanted || source->_ranOut);
        if (!goesOn) FadeOut(voice);
    }
    for (AudioSource* source : sources) {
        if (Voice* voice = VoiceOf(*source))
            Adjust(*voice, *source);
        else
            Start(FreeVoice(), *source);
    }
}

bool AudioDevice::Plays(const AudioSource& source) const {
    return source.IsPlaying() && const_cast<AudioDevice*>(this)->VoiceOf(source);
}

AudioDevice::Voice* AudioDevice::VoiceOf(const AudioSource& source) {
    const auto voice = std::find_if(
        _voices.begin(), _voices.end(), [&source](const Voice& each) { return each.Source == &source; });
    return voice == _voices.end() ? nullptr : &*voice;
}

AudioDevice::Voice& AudioDevice::FreeVoice() {
    const auto usefulness = [](const Voice& each) {
        return !each.Play ? 0 : each.Fading ? 1 : each.Source->_ranOut ? 2 : 3;
    };
    Voice& least = *std::min_element(_voices.begin(), _voices.end(),
        [&](const Voice& a, const Voice& b) { return usefulness(a) < usefulness(b); });
    Stop(least);
    return least;
}

void AudioDevice::Start(Voice& voice, AudioSource& source) {
    voice.Source = &source;
    voice.Play = source._plays;
    voice.Place = PlaceOf(source);
    Adjust(voice, source);
    alSourcei(voice.Id, AL_BUFFER, ALint(BufferOf(source._playing)));
    // A clip that starts a little late is still played from its beginning, which is most of a short sound.
    constexpr double lateness = 0.1;
    const bool begins = !source._heard && source._position < lateness;
    alSourcef(voice.Id, AL_SEC_OFFSET, begins ? 0 : float(source._position));
    if (!begins) alSourcef(voice.Id, AL_GAIN, 0);  // for one frame, since a sudden start would click
    alSourcePlay(voice.Id);
    source._heard = true;
}

void AudioDevice::Adjust(Voice& voice, const AudioSource& source) {
    alSourcef(voice.Id, AL_GAIN, source.Loudness());
    alSourcef(voice.Id, AL_PITCH, std::clamp(source.Pitch, 0.01f, 100.f));
    alSourcei(voice.Id, AL_LOOPING, source.Loop);

    const Vector3 place = PlaceOf(source);
    const float passed = Time().UnscaledDelta();
    const Vector3 speed = passed > 0 ? (place - voice.Place) * (source.DopplerLevel / passed) : Vector3();
    const float halfSpread = std::clamp(source.Spread, 0.f, 180.f) / 360 * std::numbers::pi_v<float>;
    alSource3f(voice.Id, AL_POSITION, place.x, place.y, place.z);
    alSource3f(voice.Id, AL_VELOCITY, speed.x, speed.y, speed.z);
    alSourcef(voice.Id, AL_SOURCE_RADIUS, place.Length() * std::sin(halfSpread));
    voice.Place = place;
}

void AudioDevice::FadeOut(Voice& voice) {
    if (!voice.Play) return;
    if (voice.Fading == 1) return Stop(voice);
    voice.Fading = voice.Fading ? voice.Fading - 1 : FramesToFade;
    voice.Source = nullptr;
    alSourcef(voice.Id, AL_GAIN, 0);
}

void AudioDevice::Stop(Voice& voice) {
    alSourceStop(voice.Id);
    alSourcei(voice.Id, AL_BUFFER, 0);
    voice = {voice.Id};
}

unsigned AudioDevice::BufferOf(const Asset<AudioClip>& clip) {
    if (const auto known = _buffers.find(clip); known != _buffers.end()) return known->second;
    std::erase_if(_buffers, [](const auto& entry) {
        if (!entry.first.expired()) return false;
        alGetError();
        alDeleteBuffers(1, &entry.second);
        return alGetError() == AL_NO_ERROR;  // a buffer that a voice still plays can't be deleted
    });
    unsigned& buffer = _buffers[clip];
    alGenBuffers(1, &buffer);
    alBufferData(buffer, clip->Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, clip->Samples.data(),
        ALsizei(clip->Samples.size() * sizeof(int16_t)), clip->Rate);
    return buffer;
}

AudioClip AudioDevice::Record(double seconds) {
    AudioClip clip;
    clip.Rate = Rate;
    clip.Channels = 2;
    const size_t frames = size_t(std::lround(seconds * Rate));
    clip.Samples.resize(frames * 2);
    alcRenderSamplesSOFT(_device, clip.Samples.data(), ALCsizei(frames));
    return clip;
}

}  // namespace Orvanta
