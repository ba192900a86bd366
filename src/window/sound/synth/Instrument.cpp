#include "sound/synth/Instrument.h"

#include <numbers>

namespace Orvanta {

namespace {

constexpr float TwoPi = 2 * std::numbers::pi_v<float>;
constexpr float MaxPhaseStep = 0.45f;    // samples can't represent frequencies above half of their rate
constexpr size_t SamplesPerUpdate = 16;  // how often the pitch, the filters and the volume are updated

// Returns the value of an exponential decay after `seconds`. The decay starts at 1 and reaches a thousandth
// after `secondsToSilence`.
float DecayAfter(float seconds, float secondsToSilence) {
    constexpr float logarithmOfThousandth = -6.9f;
    return std::exp(logarithmOfThousandth * seconds / secondsToSilence);
}

float Fraction(float number) {
    return number - std::floor(number);
}

// Returns the PolyBLEP correction, which smooths the samples next to a sudden jump of a wave. A sharp jump
// would cause aliasing, which is heard as additional tones. The correction is for jumps with a height of 2,
// as from -1 to 1. It is added to a wave that jumps up at phase 0, and subtracted from one that jumps down
// there. `phaseStep` is how far the phase moves per sample.
float PolyBlep(float phase, float phaseStep) {
    if (phase < phaseStep) {  // the first sample after the jump
        const float samplesSinceJump = phase / phaseStep;
        const float closeness = 1 - samplesSinceJump;
        return -closeness * closeness;
    }
    if (phase > 1 - phaseStep) {  // the last sample before the jump
        const float samplesUntilJump = (1 - phase) / phaseStep;
        const float closeness = 1 - samplesUntilJump;
        return closeness * closeness;
    }
    return 0;
}

float Sine(float phase) {
    return std::sin(TwoPi * phase);
}

// Returns the value of a triangle wave. Like a sine wave, it starts at 0 and rises.
float Triangle(float phase) {
    return 4 * std::abs(Fraction(phase + 0.75f) - 0.5f) - 1;
}

float Saw(float phase, float phaseStep) {
    return 2 * phase - 1 - PolyBlep(phase, phaseStep);
}

// Returns the value of a square wave. `width` is the fraction of the period in which the wave is high.
float Square(float phase, float phaseStep, float width) {
    // The wave is shifted so that its average is 0 for every width. Otherwise, each note would begin with a
    // thump.
    const float square = (phase < width ? 2.f : 0.f) - 2 * width;
    const float phaseSinceFall = Fraction(phase + 1 - width);
    return square + PolyBlep(phase, phaseStep) - PolyBlep(phaseSinceFall, phaseStep);
}

// Returns the frequency in Hz. The PitchGlide contains it in octaves above 1 Hz.
float HertzAt(const PitchGlide& frequency, float progress) {
    return std::exp2(frequency.At(progress));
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
    // The settings in `Ring` describe a sine wave that modulates the phase, as in FM synthesis.
    _modulatorPhase = Fraction(_modulatorPhase + phaseStep * _layer.Ring.Ratio);
    float phase = _phase;
    const bool isModulated = _modulationDepth > 0;
    if (isModulated) phase = Fraction(_phase + _modulationDepth * Sine(_modulatorPhase) / TwoPi);
    switch (_layer.Wave) {
        case Waveform::Triangle:
            return Triangle(phase);
        case Waveform::Saw:
            return Saw(phase, phaseStep);
        case Waveform::Square:
            return Square(phase, phaseStep, _layer.Width);
        default:  // Waveform::Sine
            return Sine(phase);
    }
}

void Instrument::AddNoteTo(std::span<float> samples) {
    float volume = 0;  // changes evenly from one update to the next
    for (size_t firstIndex = 0; firstIndex < samples.size(); firstIndex += SamplesPerUpdate) {
        const size_t count = std::min(SamplesPerUpdate, samples.size() - firstIndex);
        const float seconds = float(firstIndex) / _rate;
        const float phaseStep = PhaseStepAt(seconds);
        _modulationDepth = ModulationDepthAt(seconds);
        UpdateFilters(seconds);
        const float nextVolume = VolumeAt(float(firstIndex + count) / _rate);
        const float volumeStep = (nextVolume - volume) / float(count);
        for (float& sample : samples.subspan(firstIndex, count)) {
            volume += volumeStep;
            sample += Filtered(NextSample(phaseStep)) * volume;
        }
        volume = nextVolume;
    }
}

float Instrument::PhaseStepAt(float seconds) const {
    constexpr float semitonesPerOctave = 12;
    const float vibratoOctaves =
        _layer.Vibrato.Depth / semitonesPerOctave * std::sin(TwoPi * _layer.Vibrato.Rate * seconds);
    const float octaves = _pitch.At(seconds / _length) + vibratoOctaves;  // above 1 Hz
    const float hertz = std::exp2(octaves);
    return std::min(hertz / _rate, MaxPhaseStep);
}

float Instrument::ModulationDepthAt(float seconds) const {
    constexpr float minDecay = 0.001f;  // prevents a division by 0
    return _layer.Ring.Depth * DecayAfter(seconds, std::max(_layer.Ring.Decay, minDecay));
}

void Instrument::UpdateFilters(float seconds) {
    const float progress = seconds / _length;
    constexpr float noResonance = 0;
    if (_layer.LowPass.IsSet())
        _lowPassFilter.Tune(HertzAt(_layer.LowPass, progress), _rate, _layer.Resonance);
    if (_layer.HighPass.IsSet()) _highPassFilter.Tune(HertzAt(_layer.HighPass, progress), _rate, noResonance);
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
