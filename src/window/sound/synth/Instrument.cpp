#include "sound/synth/Instrument.h"

#include <numbers>

namespace Orvanta {

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;
constexpr size_t FramesPerStep = 16;  // how often pitch, filters and volume are updated

// Returns the value of an exponential decay after `seconds`. It starts at 1 and reaches a thousandth after
// `whole` seconds.
float Fallen(float seconds, float whole) {
    return std::exp(-6.9f * seconds / whole);
}

// Returns the PolyBLEP correction for a wave that jumps at phase 0. A sharp jump would cause aliasing, which
// is heard as additional tones.
float Corner(float phase, float step) {
    if (phase < step) {
        const float x = phase / step;
        return x + x - x * x - 1;
    }
    if (phase > 1 - step) {
        const float x = (phase - 1) / step;
        return x * x + x + x + 1;
    }
    return 0;
}

float Fraction(float number) {
    return number - std::floor(number);
}

}  // namespace

Instrument::Instrument(
    const SoundText::Layer& layer, const PitchGlide& pitch, float seconds, int rate, uint64_t seed)
    : _layer(layer),
      _pitch(pitch),
      _length(seconds),
      _rate(float(rate)),
      _random(seed) {}

float Instrument::Level(float seconds) const {
    const float held = std::min(seconds, _length);
    float level = std::min(held / std::max(_layer.Attack, 1e-4f), 1.f);
    if (_layer.Decay > 0 && held > _layer.Attack)
        level = std::lerp(_layer.Sustain, 1.f, Fallen(held - _layer.Attack, _layer.Decay));
    if (seconds > _length) level *= Fallen(seconds - _length, _layer.Release);
    return level;
}

float Instrument::Wave(float step) {
    using Waveform = SoundText::Waveform;
    if (_layer.Wave == Waveform::Noise) return _random.Float(-1, 1);

    _phase = Fraction(_phase + step);
    _ringPhase = Fraction(_ringPhase + step * _layer.Ring.Ratio);
    const float phase =
        _ringDepth > 0 ? Fraction(_phase + _ringDepth * std::sin(Turn * _ringPhase) / Turn) : _phase;
    switch (_layer.Wave) {
        case Waveform::Triangle:
            return 4 * std::abs(Fraction(phase + 0.75f) - 0.5f) - 1;
        case Waveform::Saw:
            return 2 * phase - 1 - Corner(phase, step);
        case Waveform::Square:
            // Its average is 0 for every width, otherwise each note would begin with a thump.
            return (phase < _layer.Width ? 2.f : 0.f) - 2 * _layer.Width + Corner(phase, step) -
                   Corner(Fraction(phase + 1 - _layer.Width), step);
        default:
            return std::sin(Turn * phase);
    }
}

void Instrument::Play(std::span<float> into) {
    float level = 0;
    for (size_t from = 0; from < into.size(); from += FramesPerStep) {
        const std::span<float> frames = into.subspan(from, std::min(FramesPerStep, into.size() - from));
        const float seconds = float(from) / _rate, share = seconds / _length;
        const float wobble = _layer.Vibrato.Depth / 12 * std::sin(Turn * _layer.Vibrato.Rate * seconds);
        const float step = std::min(std::exp2(_pitch.At(share) + wobble) / _rate, 0.45f);
        _ringDepth = _layer.Ring.Depth * Fallen(seconds, std::max(_layer.Ring.Decay, 0.001f));
        if (_layer.LowPass.IsSet())
            _lowPass.Tune(std::exp2(_layer.LowPass.At(share)), _rate, _layer.Resonance);
        if (_layer.HighPass.IsSet()) _highPass.Tune(std::exp2(_layer.HighPass.At(share)), _rate, 0);

        const float next = Level(float(from + frames.size()) / _rate);
        const float change = (next - level) / float(frames.size());
        for (float& frame : frames) {
            float wave = Wave(step);
            if (_layer.LowPass.IsSet()) wave = _lowPass.Low(wave);
            if (_layer.HighPass.IsSet()) wave = _highPass.High(wave);
            frame += wave * (level += change);
        }
        level = next;
    }
}

void Instrument::Filter::Tune(float hertz, float rate, float resonance) {
    const float g = std::tan(std::numbers::pi_v<float> * std::min(hertz / rate, 0.45f));
    _damping = std::numbers::sqrt2_v<float> * (1 - std::clamp(resonance, 0.f, 0.97f));
    _a1 = 1 / (1 + g * (g + _damping));
    _a2 = g * _a1;
    _a3 = g * _a2;
}

void Instrument::Filter::Pass(float in) {
    const float rest = in - _state2;
    _band = _a1 * _state1 + _a2 * rest;
    _low = _state2 + _a2 * _state1 + _a3 * rest;
    _state1 = 2 * _band - _state1;
    _state2 = 2 * _low - _state2;
}

}  // namespace Orvanta
