#include "sound/AudioOutput.h"

#include "core/GameInstance.h"
#include "core/Log.h"
#include "sound/AudioDevice.h"

namespace Orvanta {

namespace {
const PerGame<AudioOutput> output;
}

AudioOutput& Sound() {
    return *output;
}

AudioOutput::AudioOutput() {
    StartListening();
}
AudioOutput::~AudioOutput() = default;

void AudioOutput::Open() {
    _device = nullptr;  // closed first, since the system may allow only one at a time
    _device = AudioDevice::Open(AudioDevice::Kind::Loudspeakers, Voices);
    if (!_device) ConsoleLog(LogLevel::Warning, "There is no sound device; the game is silent");
}

void AudioOutput::OpenForRecording() {
    _device = AudioDevice::Open(AudioDevice::Kind::Recorder, Voices);
}

AudioClip AudioOutput::Record(double seconds) {
    return _device->Record(seconds);
}

void AudioOutput::Join(AudioSource& source) {
    std::erase_if(_playing,
        [&source](const Ref<AudioSource>& each) { return !each || !each->IsPlaying() || each == &source; });
    _playing.push_back(&source);
}

std::vector<AudioSource*> AudioOutput::Playing() const {
    std::vector<AudioSource*> playing;
    for (const Ref<AudioSource>& source : _playing)
        if (source && source->IsPlaying()) playing.push_back(source.Get());
    return playing;
}

bool AudioOutput::IsHeard(const AudioSource& source) const {
    return _device && _device->Plays(source);
}

void AudioOutput::Update() {
    if (!_device) return;
    if (_device->Lost()) return Open();

    struct Candidate {
        int Priority;
        float Quiet;
        AudioSource* Source;
    };
    std::vector<Candidate> audible;
    for (AudioSource* source : Playing())
        if (const float loudness = source->Loudness(); loudness > 0 && source->IsSounding())
            audible.push_back({source->Priority, -loudness, source});
    std::stable_sort(audible.begin(), audible.end(), [](const Candidate& a, const Candidate& b) {
        return std::tie(a.Priority, a.Quiet) < std::tie(b.Priority, b.Quiet);
    });
    std::vector<AudioSource*> sources;
    sources.reserve(audible.size());
    for (const Candidate& each : audible) sources.push_back(each.Source);
    _device->Play(sources);
}

}  // namespace Orvanta
