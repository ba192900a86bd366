#pragma once

#include "core/Random.h"
#include "sound/synth/SoundText.h"

namespace Orvanta {

// Synthesises one note of a layer.
class Instrument {
public:
    Instrument(
        const SoundText::Layer& layer, const PitchGlide& pitch, float seconds, int rate, uint64_t seed);

    float Seconds() const { return _length + _layer.Release; }
    void Play(std::span<float> into);  // adds the note to these samples

private:
    // A state variable filter, whose cutoff frequency can change during a note.
    struct Filter {
        void Tune(float hertz, float rate, float resonance);
        float Low(float in) { return Pass(in), _low; }
        float High(float in) { return Pass(in), in - _damping * _band - _low; }

    private:
        void Pass(float in);
        float _damping = 1, _a1 = 0, _a2 = 0, _a3 = 0;
        float _band = 0, _low = 0, _state1 = 0, _state2 = 0;
    };

    float Level(float seconds) const;
    float Wave(float step);

    const SoundText::Layer& _layer;
    const PitchGlide& _pitch;
    const float _length;
    const float _rate;
    Random _random;
    float _phase = 0, _ringPhase = 0, _ringDepth = 0;
    Filter _lowPass, _highPass;
};

}  // namespace Orvanta
