#pragma once

#include "core/Random.h"
#include "sound/synth/SoundDescription.h"

namespace Orvanta {

// Synthesises one note of a layer.
class Instrument {
public:
    // `length` is the length of the note in seconds, without its release. `rate` is the number of samples per
    // second, and `seed` determines the noise.
    Instrument(
        const SoundDescription::Layer& layer, const PitchGlide& pitch, float length, int rate, uint64_t seed);

    float Seconds() const { return _length + _layer.Release; }  // the length of the sound
    void AddNoteTo(std::span<float> samples);

private:
    // A state variable filter that is integrated with the trapezoidal rule. So it stays stable when its
    // cutoff frequency changes during a note.
    struct Filter {
        void Tune(float cutoffHertz, float rate, float resonance);
        float LowPass(float sample) {
            Process(sample);
            return _low;
        }
        float HighPass(float sample) {
            Process(sample);
            return sample - _damping * _band - _low;
        }

    private:
        void Process(float sample);
        float _damping = 1, _a1 = 0, _a2 = 0, _a3 = 0;
        float _band = 0, _low = 0, _state1 = 0, _state2 = 0;
    };

    // `seconds` is the time since the start of the note.
    float VolumeAt(float seconds) const;
    float PhaseStepAt(float seconds) const;  // by how much the phase grows with each sample
    float ModulationDepthAt(float seconds) const;
    void UpdateFilters(float seconds);
    float NextSample(float phaseStep);
    float Filtered(float sample);

    const SoundDescription::Layer& _layer;
    const PitchGlide& _pitch;
    const float _length;
    const float _rate;
    Random _random;
    float _phase = 0;  // the position in the current period of the wave, from 0 to 1
    // The phase and the current strength of the modulator: a sine wave that shifts the phase of the layer's
    // wave, see RingSettings.
    float _modulatorPhase = 0, _modulationDepth = 0;
    Filter _lowPassFilter, _highPassFilter;
};

}  // namespace Orvanta
