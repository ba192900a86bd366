/*
 * Chooses in each frame which sources the mixer plays, and connects the mixer to a real or virtual
 * device. Sources are added when they start; Update() leaves out those that can't be heard, sorts
 * the others by importance and passes them on. A real device fetches the mixed samples on another
 * thread, while Record() renders them directly. Until one of the two open methods has created the
 * mixer, Update() does nothing.
 */
#include "sound/AudioOutput.h"

#include "core/GameInstance.h"
#include "core/Log.h"
#include "sound/AudioDevice.h"
#include "sound/VoiceMixer.h"

namespace Orvanta {

namespace {
PerGameInstance<AudioOutput> output;
}

AudioOutput& Sound() {
    return *output;
}

AudioOutput::AudioOutput() {
    StartListening();
}
// Members are destroyed in reverse order, so the device stops calling the mixer before the mixer
// is deleted.
AudioOutput::~AudioOutput() = default;

void AudioOutput::Open() {
    _mixer = std::make_unique<VoiceMixer>(Voices);
    // Needs the mixer to exist already, because the device's thread can call this function at
    // once.
    _device = std::make_unique<AudioDevice>([this](std::span<int16_t> samples) { _mixer->Render(samples); });
}

void AudioOutput::OpenForRecording() {
    _mixer = std::make_unique<VoiceMixer>(Voices);
}

AudioClip AudioOutput::Record(double seconds) {
    AudioClip clip;
    clip.Channels = 2;
    // Half a second at 48000 frames per second is 24000 frames, and so 48000 samples in stereo.
    clip.Samples.resize(size_t(std::lround(seconds * clip.Rate)) * 2);
    _mixer->Render(clip.Samples);
    return clip;
}

bool AudioOutput::IsOpen() const {
    const bool isVirtual = !_device;
    return _mixer && (isVirtual || _device->IsOpen());
}

// Adds the source to _playing, and removes the sources that have ended.
void AudioOutput::AddPlaying(AudioSource& newSource) {
    // A source that is started again is removed too, so it is listed once and moves to the end,
    // which keeps the order of starting.
    std::erase_if(_playing, [&newSource](const Ref<AudioSource>& source) {
        return !source || !source->IsPlaying() || source == &newSource;
    });
    _playing.push_back(&newSource);
}

std::vector<AudioSource*> AudioOutput::Playing() const {
    std::vector<AudioSource*> playing;
    for (const Ref<AudioSource>& source : _playing)
        if (source && source->IsPlaying()) playing.push_back(source.Get());
    return playing;
}

bool AudioOutput::IsHeard(const AudioSource& source) const {
    return _mixer && _mixer->HasVoice(source);
}

void AudioOutput::WarnIfDeviceIsMissing() {
    const bool isMissing = _device && _device->IsMissing();
    // Remembers the state for the next frame, so that the warning appears once per loss and not in
    // each frame.
    const bool wasMissing = std::exchange(_wasDeviceMissing, isMissing);
    if (isMissing && !wasMissing)
        ConsoleLog(LogLevel::Warning, "There is no sound device; the game is silent until one appears");
}

void AudioOutput::Update() {
    if (!_mixer) return;
    WarnIfDeviceIsMissing();

    std::vector<AudioSource*> audibleSources;
    // Without a device, the mixer stands still. So it plays nothing then, and once a device appears, it
    // starts the sources at their current positions.
    if (IsOpen()) audibleSources = Playing();
    std::erase_if(audibleSources, [](const AudioSource* source) {
        const bool isAudible = source->IsSounding() && source->Loudness() > 0;
        return !isAudible;
    });
    const auto isMoreImportant = [](const AudioSource* a, const AudioSource* b) {
        if (a->Priority != b->Priority) return a->Priority < b->Priority;  // the lowest number comes first
        return a->Loudness() > b->Loudness();
    };
    // A stable sort keeps equally important sources in the order in which they were started, so
    // their order doesn't vary between frames.
    std::ranges::stable_sort(audibleSources, isMoreImportant);
    _mixer->Play(audibleSources);
}

}  // namespace Orvanta
