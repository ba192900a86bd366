#pragma once

#include "core/Random.h"
#include "sound/synth/SoundDescription.h"

namespace Orvanta {

// Synthesises one note of a layer.
class Instrument {
public:
    Instrument(const SoundDescription::Layer& layer, const PitchGlide& pitch, float seconds, int rate,
        uint64_t seed);

    float Seconds() const { return _length + _layer.Release; }
    void AddNoteTo(std::span<float> samples);

private:
    // A state variable filter, whose cutoff frequency can change during a note.
    struct Filter {
        void Tune(float hertz, float rate, float resonance);
        float Low(float sample) {
            Process(sample);
            return _low;
        }
        float High(float sample) {
            Process(sample);
            return sample - _damping * _band - _low;
        }

    private:
        void Process(float sample);
        float _damping = 1, _a1 = 0, _a2 = 0, _a3 = 0;
        float _band = 0, _low = 0, _state1 = 0, _state2 = 0;
    };

    float VolumeAt(float seconds) const;
    float UpdatePitchAndFilters(float seconds);  // returns by how much the phase grows with each sample
    float NextSample(float phaseStep);
    float Filtered(float sample);

    const SoundDescription::Layer& _layer;
    const PitchGlide& _pitch;
    const float _length;
    const float _rate;
    Random _random;
    float _phase = 0, _ringPhase = 0;  // from 0 to 1
    float _ringDepth = 0;
    Filter _lowPass, _highPass;
};

}  // namespace Orvanta
