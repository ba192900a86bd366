#include "sound/synth/Synth.h"

#include <map>

#include "objects/templates/TemplateFile.h"
#include "objects/templates/TemplateReader.h"
#include "sound/synth/Instrument.h"
#include "sound/synth/Room.h"

namespace Orvanta {

namespace {

constexpr float RoomTail = 0.8f;  // seconds for which the reverb is heard after the last note

struct Stereo {
    explicit Stereo(size_t frames) : Left(frames), Right(frames) {}
    std::vector<float> Left, Right;
};

class Performance {
public:
    explicit Performance(const SoundText& sound) : _sound(sound), _beat(60 / sound.Tempo) {
        for (const Layer& layer : sound.Layers) {
            const float seconds = layer.At + float(layer.Notes.Steps) * layer.Step * _beat;
            _lineSeconds = std::max(_lineSeconds, seconds);
        }
    }

    AudioClip Record() {
        for (const Layer& layer : _sound.Layers) {
            if (layer.At < 0) throw std::runtime_error("a layer can't begin before the sound");
            if (_sound.Tempo <= 0 || layer.Step <= 0)
                throw std::runtime_error("its tempo and its steps should be above 0");
        }
        CheckWork();
        const float seconds = _sound.Loop ? _lineSeconds : Seconds() + (_sound.Room > 0 ? RoomTail : 0);
        if (!(seconds < AudioClip::Longest)) throw std::runtime_error("a sound lasts 10 minutes at most");
        Stereo mix(FramesIn(seconds));
        if (mix.Left.empty()) return {};
        for (const Layer& layer : _sound.Layers) Play(layer, mix);
        if (_sound.Room > 0) AddRoom(mix);
        return Finish(mix);
    }

private:
    using Layer = SoundText::Layer;

    static size_t FramesIn(float seconds) { return size_t(std::lround(seconds * AudioClip::UsualRate)); }

    // Calls `each` with the start, length and pitch of all notes of a layer. A line that is shorter than the
    // longest one is repeated until that has ended.
    template <class Each>
    void ForEachNote(const Layer& layer, const Each& each) const {
        const NoteLine& line = layer.Notes;
        const float alone = layer.Length > 0 ? layer.Length : layer.Attack + layer.Decay;
        if (line.Steps == 0) return each(layer.At, alone, layer.Pitch);
        const float step = layer.Step * _beat;
        for (int round = 0; layer.At + float(round * line.Steps) * step < _lineSeconds - step / 2; ++round)
            for (const NoteLine::Note& note : line.Notes) {
                const int at = round * line.Steps + note.At;
                const float late = at % 2 ? _sound.Swing * step : 0;
                const float held = float(note.Steps) * step;
                each(layer.At + float(at) * step + late,
                    layer.Length > 0 ? std::min(held, layer.Length) : held,
                    note.Pitch.IsSet() ? note.Pitch : layer.Pitch);
            }
    }

    float Seconds() const {
        float end = 0;
        for (const Layer& layer : _sound.Layers)
            ForEachNote(layer, [&](float at, float length, const PitchGlide&) {
                end = std::max(end, at + length + layer.Release);
            });
        return end;
    }

    // Throws if the sound has too many notes. One thread loads all assets, so synthesising them would delay
    // the others.
    void CheckWork() const {
        // The maximum length of all notes together in seconds, and what is added for each note.
        constexpr double most = 3600, perNote = 0.001;
        double work = 0;
        for (const Layer& layer : _sound.Layers)
            ForEachNote(layer, [&](float, float length, const PitchGlide&) {
                work += perNote + std::abs(length + layer.Release);
                if (!(work < most))
                    throw std::runtime_error("its notes last more than an hour, one after the other");
            });
    }

    void Play(const Layer& layer, Stereo& mix) const {
        // Square roots keep the layer equally loud at every position between left and right.
        const float right = std::sqrt((1 + layer.Pan) / 2) * layer.Volume;
        const float left = std::sqrt((1 - layer.Pan) / 2) * layer.Volume;
        // Equal notes are synthesised once and mixed in at all their start times. Noise would sound wrong if
        // it was repeated exactly, so each of its notes has its own seed.
        std::map<std::tuple<uint64_t, float, std::vector<float>>, std::vector<float>> starts;
        uint64_t seed = 0;
        ForEachNote(layer, [&](float at, float length, const PitchGlide& pitch) {
            if (layer.Wave == SoundText::Waveform::Noise) ++seed;
            starts[{seed, length, pitch.Through}].push_back(at);
        });
        for (const auto& [kind, times] : starts) {
            const auto& [itsSeed, length, through] = kind;
            const PitchGlide pitch{through};
            Instrument instrument(layer, pitch, length, AudioClip::UsualRate, itsSeed);
            std::vector<float> note(FramesIn(instrument.Seconds()));
            instrument.Play(note);
            for (const float at : times) Mix(note, FramesIn(at), left, right, mix);
        }
    }

    // Adds a note from a frame on. In a loop, what extends beyond the end is added at the beginning.
    void Mix(std::span<const float> note, size_t frame, float left, float right, Stereo& mix) const {
        const size_t all = mix.Left.size();
        while (!note.empty() && (frame < all || _sound.Loop)) {
            frame %= all;
            const std::span<const float> part = note.first(std::min(note.size(), all - frame));
            for (size_t i = 0; i < part.size(); ++i) {
                mix.Left[frame + i] += part[i] * left;
                mix.Right[frame + i] += part[i] * right;
            }
            frame += part.size();
            note = note.subspan(part.size());
        }
    }

    void AddRoom(Stereo& mix) const {
        Room room(AudioClip::UsualRate);
        const auto pass = [&](size_t frame) { return room.Pass((mix.Left[frame] + mix.Right[frame]) / 2); };
        if (_sound.Loop)  // the end of the loop still echoes when it starts again
            for (size_t frame = mix.Left.size() - std::min(mix.Left.size(), FramesIn(2));
                 frame < mix.Left.size(); ++frame)
                pass(frame);
        for (size_t frame = 0; frame < mix.Left.size(); ++frame) {
            const Room::Heard heard = pass(frame);
            mix.Left[frame] += heard.Left * _sound.Room;
            mix.Right[frame] += heard.Right * _sound.Room;
        }
    }

    AudioClip Finish(Stereo& mix) const {
        const bool stereo = std::any_of(
            _sound.Layers.begin(), _sound.Layers.end(), [](const Layer& layer) { return layer.Pan != 0; });
        if (!stereo) std::ranges::transform(mix.Left, mix.Right, mix.Left.begin(), std::plus());
        const auto channels = std::array{&mix.Left, &mix.Right};
        AudioClip clip;
        clip.Rate = AudioClip::UsualRate;
        clip.Channels = stereo ? 2 : 1;
        clip.Samples.resize(mix.Left.size() * size_t(clip.Channels));

        float loudest = 1e-6f;
        for (int channel = 0; channel < clip.Channels; ++channel)
            for (const float sample : *channels[size_t(channel)])
                loudest = std::max(loudest, std::abs(sample));
        const float gain = std::clamp(_sound.Volume, 0.f, 1.f) * 32767 / loudest;
        auto sample = clip.Samples.begin();
        for (size_t frame = 0; frame < mix.Left.size(); ++frame)
            for (int channel = 0; channel < clip.Channels; ++channel)
                *sample++ = int16_t(std::lround((*channels[size_t(channel)])[frame] * gain));

        constexpr int inaudible = 8;
        if (!_sound.Loop)
            while (!clip.Samples.empty() && std::abs(clip.Samples.back()) < inaudible)
                clip.Samples.pop_back();
        clip.Samples.resize(clip.Samples.size() + clip.Samples.size() % size_t(clip.Channels));
        return clip;
    }

    const SoundText& _sound;
    const float _beat;
    float _lineSeconds = 0;
};

}  // namespace

AudioClip Synthesise(const SoundText& sound) {
    return Performance(sound).Record();
}

AudioClip Synthesise(const AssetFile& file) {
    const auto parsed = std::make_shared<TemplateFile>(
        TemplateFile{file.Path, file.Content, ParseJson(file.Content, file.Path)});
    const TemplatePlan alone;
    const TemplatePlan::Source source{parsed, &parsed->Root, TemplatePlan::None};
    TemplateReader reader(alone, source, {});
    SoundText sound;
    ReadValue(reader.Value(), sound);
    return Synthesise(sound);
}

}  // namespace Orvanta
