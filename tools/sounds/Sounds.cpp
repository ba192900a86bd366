// Plays and measures the game's sounds, for editing them:
//
//     orvanta-sounds                     what there is, how long and how loud
//     orvanta-sounds jump toy_parade     plays them one after the other, again whenever a file changes
//     orvanta-sounds --wav folder        writes them all as WAV files

#include <cstdio>

#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "core/Text.h"
#include "loop/MainLoop.h"
#include "objects/GameObject.h"
#include "sound/AudioOutput.h"
#include "sound/files/SoundFiles.h"

using namespace Orvanta;

namespace {

// Returns the level of an amplitude relative to the largest possible one.
double Decibels(double amplitude) {
    return 20 * std::log10(std::max(amplitude / 32768, 1e-5));
}

// Returns the level of the loudest 0.4 seconds, which is about how the ear perceives loudness.
double Loudness(const AudioClip& clip) {
    const size_t window = size_t(0.4 * clip.Rate) * size_t(clip.Channels);
    double sum = 0, loudest = 0;
    for (size_t i = 0; i < clip.Samples.size(); ++i) {
        sum += std::pow(clip.Samples[i], 2);
        if (i >= window) sum -= std::pow(clip.Samples[i - window], 2);
        loudest = std::max(loudest, sum);
    }
    return Decibels(std::sqrt(loudest / double(window)));
}

// Returns how much of the sound is below a frequency, in percent. Booming sounds have much below 150 Hz,
// hissing ones little below 3000 Hz.
double ShareBelow(const AudioClip& clip, double hertz) {
    const double step = 1 - std::exp(-2 * 3.14159 * hertz / clip.Rate);
    double first = 0, second = 0, below = 0, all = 0;
    for (size_t i = 0; i < clip.Samples.size(); i += size_t(clip.Channels)) {
        first += step * (clip.Samples[i] - first);
        second += step * (first - second);
        below += second * second;
        all += std::pow(clip.Samples[i], 2);
    }
    return 100 * below / all;
}

void List() {
    std::printf("%-28s%8s%10s%10s%10s%10s\n", "", "seconds", "peak dB", "loud dB", "<150 Hz", "<3000 Hz");
    for (const std::string& key : Assets().Keys<AudioClip>()) {
        const Asset<AudioClip> clip = Assets().Load<AudioClip>(key);
        int peak = 0;
        for (const int sample : clip->Samples) peak = std::max(peak, std::abs(sample));
        std::printf("%-28s%8.2f%10.1f%10.1f%9.0f%%%9.0f%%\n", key.c_str(), clip->Length(), Decibels(peak),
            Loudness(*clip), ShareBelow(*clip, 150), ShareBelow(*clip, 3000));
    }
}

void WriteAll(const std::string& folder) {
    for (const std::string& key : Assets().Keys<AudioClip>())
        ReplaceFile(Format("{0}/{1}.wav", folder, key), WriteWav(*Assets().Load<AudioClip>(key)));
}

// Plays sounds one after the other, and starts again when one of their files changes.
class Audition final : public Component {
public:
    std::vector<std::string> Keys;

private:
    void OnCreated() override { _source = &Object().Add<AudioSource>(); }
    void OnUpdate() override {
        if (Time().Now() >= _nextLook) LookForChanges();
        if (_source->IsPlaying() || _next == Keys.size() || !Sound().IsOpen()) return;
        _source->Clip = _clips[_next++];
        _source->Play();
    }
    void OnLateUpdate() override { Sound().Update(); }

    void LookForChanges() {
        _nextLook = Time().Now() + 0.5;
        try {
            std::vector<Asset<AudioClip>> clips;
            for (const std::string& key : Keys) clips.push_back(std::make_shared<AudioClip>(*Load(key)));
            const auto same = [](const auto& a, const auto& b) { return a->Samples == b->Samples; };
            if (std::equal(clips.begin(), clips.end(), _clips.begin(), _clips.end(), same)) return;
            _clips = std::move(clips);
            _next = 0;
            _source->Stop();
        } catch (const std::exception& error) {
            if (_lastError != error.what()) ConsoleLog(_lastError = error.what());
        }
    }
    static Asset<AudioClip> Load(const std::string& key) {
        Assets().UnloadUnused();
        return Assets().Load<AudioClip>(key);
    }

    AudioSource* _source = nullptr;
    std::vector<Asset<AudioClip>> _clips;
    size_t _next = 0;
    double _nextLook = 0;
    std::string _lastError;
};

// Returns the key of a sound, such as "sounds/jump" for "jump".
std::string FindKey(std::string_view name) {
    for (const std::string& key : Assets().Keys<AudioClip>())
        if (key == name || key.ends_with(Format("/{0}", name))) return key;
    throw std::runtime_error(Format("there is no sound '{0}'", name));
}

}  // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> wanted(arguments + 1, arguments + count);
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    try {
        if (wanted.empty()) {
            List();
            return 0;
        }
        if (wanted[0] == "--wav") {
            WriteAll(wanted.size() > 1 ? wanted[1] : ".");
            return 0;
        }
        std::vector<std::string> keys;
        for (const std::string& name : wanted) keys.push_back(FindKey(name));
        Sound().Open();
        GameObject::Create("audition").Add<Audition>().Keys = keys;
        RunUntilQuit();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
