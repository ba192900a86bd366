#include "sound/synth/Synth.h"

#include <map>

#include "objects/templates/TemplateFile.h"
#include "objects/templates/TemplateReader.h"
#include "sound/synth/Instrument.h"
#include "sound/synth/Reverb.h"

namespace Orvanta {

namespace {

constexpr float ReverbSeconds = 0.8f;  // how long the reverb is heard after the last note
constexpr int MaxSample = std::numeric_limits<int16_t>::max();

struct StereoBuffer {
    explicit StereoBuffer(size_t frames) : Left(frames), Right(frames) {}
    std::vector<float> Left, Right;
};

// Creates a clip from the description of a sound.
class SoundRenderer {
public:
    explicit SoundRenderer(const SoundDescription& sound) : _sound(sound), _secondsPerBeat(60 / sound.Tempo) {
        for (const Layer& layer : sound.Layers) {
            const float lineEnd = layer.At + float(layer.Notes.StepCount) * layer.Step * _secondsPerBeat;
            _longestLineEnd = std::max(_longestLineEnd, lineEnd);
        }
    }

    AudioClip Render() const {
        RequireValidTimes();
        RequireFewNotes();
        StereoBuffer mix(FramesIn(ClipSeconds()));
        if (mix.Left.empty()) return {};
        for (const Layer& layer : _sound.Layers) AddLayer(layer, mix);
        if (_sound.Room > 0) AddReverb(mix);
        return ToClip(mix);
    }

private:
    using Layer = SoundDescription::Layer;

    static size_t FramesIn(float seconds) { return size_t(std::lround(seconds * AudioClip::DefaultRate)); }

    void RequireValidTimes() const {
        for (const Layer& layer : _sound.Layers) {
            if (layer.At < 0) throw std::runtime_error("'at' is below 0 in a layer");
            if (_sound.Tempo <= 0 || layer.Step <= 0)
                throw std::runtime_error("'tempo' and 'step' must be above 0");
        }
    }

    // Throws if it would take too long to synthesise all notes. Other assets would have to wait, since one
    // thread loads all assets in the background.
    void RequireFewNotes() const {
        constexpr double maxTotalSeconds = 3600, extraSecondsPerNote = 0.001;
        double totalSeconds = 0;
        for (const Layer& layer : _sound.Layers)
            ForEachNote(layer, [&](float /*start*/, float length, const PitchGlide& /*pitch*/) {
                totalSeconds += extraSecondsPerNote + std::abs(length + layer.Release);
                // `isAcceptable` is also false if wrong values in the description have led to NaN.
                const bool isAcceptable = totalSeconds < maxTotalSeconds;
                if (!isAcceptable)
                    throw std::runtime_error("the lengths of all notes add up to more than an hour");
            });
    }

    float ClipSeconds() const {
        const float reverbSeconds = _sound.Room > 0 ? ReverbSeconds : 0;
        const float seconds = _sound.Loop ? _longestLineEnd : EndOfLastNote() + reverbSeconds;
        const bool isAcceptable = seconds < AudioClip::MaxSeconds;  // false if the description leads to NaN
        if (!isAcceptable) throw std::runtime_error("the sound is longer than 10 minutes");
        return seconds;
    }

    float EndOfLastNote() const {
        float end = 0;
        for (const Layer& layer : _sound.Layers)
            ForEachNote(layer, [&](float start, float length, const PitchGlide& /*pitch*/) {
                end = std::max(end, start + length + layer.Release);
            });
        return end;
    }

    // Calls `handle` with the start, length and pitch of each note of a layer.
    template <class Handle>
    void ForEachNote(const Layer& layer, const Handle& handle) const {
        const NoteLine& line = layer.Notes;
        if (line.StepCount == 0) {
            const float length = layer.Length > 0 ? layer.Length : layer.Attack + layer.Decay;
            return handle(layer.At, length, layer.Pitch);
        }
        const float stepSeconds = layer.Step * _secondsPerBeat;
        const auto startOfStep = [&](int stepIndex) { return layer.At + float(stepIndex) * stepSeconds; };
        // A shorter line is repeated until the longest line has ended. The tolerance of half a step prevents
        // another repetition because of rounding errors.
        const float lastStart = _longestLineEnd - stepSeconds / 2;
        for (int firstStep = 0; startOfStep(firstStep) < lastStart; firstStep += line.StepCount)
            for (const NoteLine::Note& note : line.Notes) {
                const int stepIndex = firstStep + note.FirstStep;
                const bool isDelayedBySwing = stepIndex % 2 != 0;
                const float delay = isDelayedBySwing ? _sound.Swing * stepSeconds : 0;
                const float writtenLength = float(note.StepCount) * stepSeconds;
                const float length = layer.Length > 0 ? std::min(writtenLength, layer.Length) : writtenLength;
                const PitchGlide& pitch = note.Pitch.IsSet() ? note.Pitch : layer.Pitch;
                handle(startOfStep(stepIndex) + delay, length, pitch);
            }
    }

    void AddLayer(const Layer& layer, StereoBuffer& mix) const {
        // Equal notes are synthesised once and mixed in at all their start times. Noise would sound wrong if
        // it was repeated exactly, so each of its notes has its own seed.
        struct UniqueNote {
            uint64_t Seed;
            float Length;
            std::vector<float> Octaves;
            auto operator<=>(const UniqueNote&) const = default;
        };
        std::map<UniqueNote, std::vector<float>> startTimes;
        uint64_t seed = 0;
        ForEachNote(layer, [&](float start, float length, const PitchGlide& pitch) {
            if (layer.Wave == SoundDescription::Waveform::Noise) ++seed;
            startTimes[{seed, length, pitch.Octaves}].push_back(start);
        });
        for (const auto& [note, starts] : startTimes) {
            const PitchGlide pitch{note.Octaves};
            Instrument instrument(layer, pitch, note.Length, AudioClip::DefaultRate, note.Seed);
            std::vector<float> samples(FramesIn(instrument.Seconds()));
            instrument.AddNoteTo(samples);
            for (const float start : starts) AddNote(samples, FramesIn(start), layer, mix);
        }
    }

    // Adds a note to the mix from `frame` on. If the sound is a loop, a note that goes beyond its end
    // continues at its beginning.
    void AddNote(std::span<const float> note, size_t frame, const Layer& layer, StereoBuffer& mix) const {
        // Square roots keep the layer equally loud at every position between left and right.
        const float right = std::sqrt((1 + layer.Pan) / 2) * layer.Volume;
        const float left = std::sqrt((1 - layer.Pan) / 2) * layer.Volume;
        const size_t frameCount = mix.Left.size();
        while (!note.empty() && (frame < frameCount || _sound.Loop)) {
            frame %= frameCount;
            const std::span<const float> fittingPart = note.first(std::min(note.size(), frameCount - frame));
            for (size_t i = 0; i < fittingPart.size(); ++i) {
                mix.Left[frame + i] += fittingPart[i] * left;
                mix.Right[frame + i] += fittingPart[i] * right;
            }
            frame += fittingPart.size();
            note = note.subspan(fittingPart.size());
        }
    }

    void AddReverb(StereoBuffer& mix) const {
        Reverb reverb(AudioClip::DefaultRate);
        const auto process = [&](size_t frame) {
            return reverb.Process((mix.Left[frame] + mix.Right[frame]) / 2);
        };
        const size_t frameCount = mix.Left.size();
        if (_sound.Loop) {  // the end of the loop still echoes when the loop starts again
            constexpr float maxEchoSeconds = 2;
            const size_t echoingFrames = std::min(frameCount, FramesIn(maxEchoSeconds));
            for (size_t frame = frameCount - echoingFrames; frame < frameCount; ++frame) process(frame);
        }
        for (size_t frame = 0; frame < frameCount; ++frame) {
            const Reverb::StereoSample echo = process(frame);
            mix.Left[frame] += echo.Left * _sound.Room;
            mix.Right[frame] += echo.Right * _sound.Room;
        }
    }

    AudioClip ToClip(StereoBuffer& mix) const {
        const bool isStereo =
            std::ranges::any_of(_sound.Layers, [](const Layer& layer) { return layer.Pan != 0; });
        if (!isStereo) std::ranges::transform(mix.Left, mix.Right, mix.Left.begin(), std::plus());

        float loudest = 1e-6f;  // not 0, since it is a divisor
        for (const float sample : mix.Left) loudest = std::max(loudest, std::abs(sample));
        if (isStereo)
            for (const float sample : mix.Right) loudest = std::max(loudest, std::abs(sample));
        const float gain = std::clamp(_sound.Volume, 0.f, 1.f) * MaxSample / loudest;
        const auto toInteger = [gain](float sample) { return int16_t(std::lround(sample * gain)); };

        AudioClip clip;
        clip.Rate = AudioClip::DefaultRate;
        clip.Channels = isStereo ? 2 : 1;
        clip.Samples.reserve(mix.Left.size() * size_t(clip.Channels));
        for (size_t frame = 0; frame < mix.Left.size(); ++frame) {
            clip.Samples.push_back(toInteger(mix.Left[frame]));
            if (isStereo) clip.Samples.push_back(toInteger(mix.Right[frame]));
        }
        if (!_sound.Loop) RemoveSilentEnd(clip);
        return clip;
    }

    static void RemoveSilentEnd(AudioClip& clip) {
        constexpr int minAudible = 8;
        while (!clip.Samples.empty() && std::abs(clip.Samples.back()) < minAudible) clip.Samples.pop_back();
        const bool isRightSampleMissing = clip.Channels == 2 && clip.Samples.size() % 2 != 0;
        if (isRightSampleMissing) clip.Samples.push_back(0);
    }

    const SoundDescription& _sound;
    const float _secondsPerBeat;
    float _longestLineEnd = 0;  // in seconds
};

}  // namespace

AudioClip Synthesise(const SoundDescription& sound) {
    return SoundRenderer(sound).Render();
}

AudioClip Synthesise(const AssetFile& file) {
    const auto parsed = std::make_shared<TemplateFile>(
        TemplateFile{file.Path, file.Content, ParseJson(file.Content, file.Path)});
    const TemplatePlan alone;
    const TemplatePlan::Source source{parsed, &parsed->Root, TemplatePlan::None};
    TemplateReader reader(alone, source, {});
    SoundDescription sound;
    ReadValue(reader.Value(), sound);
    return Synthesise(sound);
}

}  // namespace Orvanta
