#include "sound/synth/Instrument.h"

#include <numbers>

namespace Orvanta {

namespace {

constexpr float TwoPi = 2 * std::numbers::pi_v<float>;
constexpr float MaxPhaseStep = 0.45f;   // samples can't represent frequencies above half of their rate
constexpr size_t FramesPerUpdate = 16;  // how often the pitch, the filters and the volume are updated

// Returns the value of an exponential decay after `seconds`. The decay starts at 1 and reaches a thousandth
// after `secondsToSilence`.
float DecayAfter(float seconds, float secondsToSilence) {
    constexpr float logarithmOfThousandth = -6.9f;
    return std::exp(logarithmOfThousandth * seconds / secondsToSilence);
}

// Returns the PolyBLEP correction for a wave that jumps at phase 0. It smooths the samples next to the jump,
// since a sharp jump would cause aliasing, which is heard as additional tones. `phaseStep` is how far the
// phase moves per sample.
float PolyBlep(float phase, float phaseStep) {
    if (phase < phaseStep) {  // the first sample after the jump
        const float x = phase / phaseStep;
        return x + x - x * x - 1;
    }
    if (phase > 1 - phaseStep) {  // the last sample before the jump
        const float x = (phase - 1) / phaseStep;
        return x * x + x + x + 1;
    }
    return 0;
}

float Fraction(float number) {
    return number - std::floor(number);
}

}  // namespace

Instrument::Instrument(
    const SoundDescription::Layer& layer, const PitchGlide& pitch, float length, int rate, uint64_t seed)
    : _layer(layer),
      _pitch(pitch),
      _length(length),
      _rate(float(rate)),
      _random(seed) {}

float Instrument::VolumeAt(float seconds) const {
    constexpr float minAttack = 1e-4f;  // prevents a division by 0
    const float heldSeconds = std::min(seconds, _length);
    float volume = std::min(heldSeconds / std::max(_layer.Attack, minAttack), 1.f);
    if (_layer.Decay > 0 && heldSeconds > _layer.Attack)
        volume = std::lerp(_layer.Sustain, 1.f, DecayAfter(heldSeconds - _layer.Attack, _layer.Decay));
    if (seconds > _length) volume *= DecayAfter(seconds - _length, _layer.Release);
    return volume;
}

float Instrument::NextSample(float phaseStep) {
    using Waveform = SoundDescription::Waveform;
    if (_layer.Wave == Waveform::Noise) return _random.Float(-1, 1);

    _phase = Fraction(_phase + phaseStep);
    _ringPhase = Fraction(_ringPhase + phaseStep * _layer.Ring.Ratio);
    float phase = _phase;  // modulated by the sine wave of RingSettings
    if (_ringDepth > 0) phase = Fraction(_phase + _ringDepth * std::sin(TwoPi * _ringPhase) / TwoPi);
    switch (_layer.Wave) {
        case Waveform::Triangle:  // starts at 0 and rises, like the sine
            return 4 * std::abs(Fraction(phase + 0.75f) - 0.5f) - 1;
        case Waveform::Saw:
            return 2 * phase - 1 - PolyBlep(phase, phaseStep);
        case Waveform::Square: {
            // The wave is shifted so that its average is 0 for every width. Otherwise, each note would begin
            // with a thump.
            const float square = (phase < _layer.Width ? 2.f : 0.f) - 2 * _layer.Width;
            const float phaseSinceFall = Fraction(phase + 1 - _layer.Width);
            return square + PolyBlep(phase, phaseStep) - PolyBlep(phaseSinceFall, phaseStep);
        }
        default:
            return std::sin(TwoPi * phase);
    }
}

void Instrument::AddNoteTo(std::span<float> samples) {
    float volume = 0;  // changes evenly from one update to the next
    for (size_t firstFrame = 0; firstFrame < samples.size(); firstFrame += FramesPerUpdate) {
        const size_t frameCount = std::min(FramesPerUpdate, samples.size() - firstFrame);
        const float phaseStep = UpdatePitchAndFilters(float(firstFrame) / _rate);
        const float nextVolume = VolumeAt(float(firstFrame + frameCount) / _rate);
        const float volumeStep = (nextVolume - volume) / float(frameCount);
        for (float& sample : samples.subspan(firstFrame, frameCount)) {
            volume += volumeStep;
            sample += Filtered(NextSample(phaseStep)) * volume;
        }
        volume = nextVolume;
    }
}

float Instrument::UpdatePitchAndFilters(float seconds) {
    constexpr float minRingDecay = 0.001f;  // prevents a division by 0
    _ringDepth = _layer.Ring.Depth * DecayAfter(seconds, std::max(_layer.Ring.Decay, minRingDecay));

    const float progress = seconds / _length;
    constexpr float noResonance = 0;
    if (_layer.LowPass.IsSet())
        _lowPassFilter.Tune(std::exp2(_layer.LowPass.At(progress)), _rate, _layer.Resonance);
    if (_layer.HighPass.IsSet())
        _highPassFilter.Tune(std::exp2(_layer.HighPass.At(progress)), _rate, noResonance);

    constexpr float semitonesPerOctave = 12;
    const float vibratoOctaves =
        _layer.Vibrato.Depth / semitonesPerOctave * std::sin(TwoPi * _layer.Vibrato.Rate * seconds);
    const float hertz = std::exp2(_pitch.At(progress) + vibratoOctaves);
    return std::min(hertz / _rate, MaxPhaseStep);
}

float Instrument::Filtered(float sample) {
    if (_layer.LowPass.IsSet()) sample = _lowPassFilter.LowPass(sample);
    if (_layer.HighPass.IsSet()) sample = _highPassFilter.HighPass(sample);
    return sample;
}

void Instrument::Filter::Tune(float cutoffHertz, float rate, float resonance) {
    constexpr float maxResonance = 0.97f;  // with 1, the filter would never stop ringing
    const float g = std::tan(std::numbers::pi_v<float> * std::min(cutoffHertz / rate, MaxPhaseStep));
    _damping = std::numbers::sqrt2_v<float> * (1 - std::clamp(resonance, 0.f, maxResonance));
    _a1 = 1 / (1 + g * (g + _damping));
    _a2 = g * _a1;
    _a3 = g * _a2;
}

void Instrument::Filter::Process(float sample) {
    const float rest = sample - _state2;
    _band = _a1 * _state1 + _a2 * rest;
    _low = _state2 + _a2 * _state1 + _a3 * rest;
    _state1 = 2 * _band - _state1;
    _state2 = 2 * _low - _state2;
}

}  // namespace Orvanta
