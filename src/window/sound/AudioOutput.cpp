#include "sound/AudioOutput.h"

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "sound/AudioDevice.h"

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
AudioOutput::~AudioOutput() = default;

void AudioOutput::Open() {
    _device = nullptr;  // closed first, since the system may allow only one at a time
    _device = AudioDevice::Open(AudioDevice::Kind::Loudspeakers, Voices);
    if (!_device) ConsoleLog(LogLevel::Warning, "There is no sound device; the game is silent");
}

void AudioOutput::OpenForRecording() {
    _device = AudioDevice::Open(AudioDevice::Kind::Loopback, Voices);
}

AudioClip AudioOutput::Record(double seconds) {
    return _device->Record(seconds);
}

// Adds the source to _playing, and removes the sources that have ended.
void AudioOutput::AddPlaying(AudioSource& newSource) {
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
    return _device && _device->HasVoice(source);
}

// Opens a device again after the last one was lost. Does nothing if there was none when the game started.
void AudioOutput::ReopenIfLost() {
    const double now = Time().UnscaledNow();
    const bool isLost = _device && _device->IsDisconnected();
    const bool mustTryAgain = _nextAttemptTime && now >= *_nextAttemptTime;
    if (!isLost && !mustTryAgain) return;
    if (isLost)
        Open();
    else  // without the warning of Open, which would be logged again every few seconds
        _device = AudioDevice::Open(AudioDevice::Kind::Loudspeakers, Voices);
    _nextAttemptTime.reset();
    // The game doesn't try to open a device in each frame, because every attempt can take long.
    constexpr double secondsBetweenAttempts = 5;
    if (!_device) _nextAttemptTime = now + secondsBetweenAttempts;
}

void AudioOutput::Update() {
    ReopenIfLost();
    if (!_device) return;

    std::vector<AudioSource*> audibleSources = Playing();
    std::erase_if(audibleSources, [](const AudioSource* source) {
        const bool isAudible = source->IsSounding() && source->Loudness() > 0;
        return !isAudible;
    });
    const auto isMoreImportant = [](const AudioSource* a, const AudioSource* b) {
        if (a->Priority != b->Priority) return a->Priority < b->Priority;  // the lowest number comes first
        return a->Loudness() > b->Loudness();
    };
    std::ranges::stable_sort(audibleSources, isMoreImportant);
    _device->Play(audibleSources);
}

}  // namespace Orvanta
