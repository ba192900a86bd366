#pragma once

#include <string>
#include <vector>

#include "objects/templates/TemplateFields.h"

// A sound written down in numbers, as its file has it:
//
//     { "volume": 0.6,
//       "layers": [
//         { "wave": "Triangle", "pitch": ["D4", "A5"], "decay": 0.2 },
//         { "wave": "Noise", "highPass": 4000, "decay": 0.03, "volume": 0.3 } ] }
//
// Layers sound together. Each is an instrument; it plays one note, or those of a line:
//
//     { "tempo": 132, "loop": true,
//       "layers": [
//         { "wave": "Square", "decay": 0.3, "notes": "C5 . E5 - | G5+C6 . . ." },
//         { "wave": "Noise", "decay": 0.05, "notes": "x . x x" } ] }

namespace Orvanta {

// Something heard as high or low, that may change while a note lasts: 880, "A5", or ["A4", "E5", "A5"], which
// glides from one to the next in equal times.
struct PitchGlide {
    std::vector<float> Through;  // in octaves above 1 Hz

    bool IsSet() const { return !Through.empty(); }
    float At(float share) const;
};
void ReadValue(const TemplateValue& from, PitchGlide& into);

// "C5" or "Bb3+F4" begins, "-" goes on, "." is silence, "x" is the pitch of the layer. "|" ends a bar, and "%" is the last
// one once more. A long line may be a list of texts of whole bars.
struct NoteLine {
    struct Note {
        int At = 0, Steps = 1;
        PitchGlide Pitch;  // none for "x"
    };
    std::vector<Note> Notes;
    int Steps = 0;
};
void ReadValue(const TemplateValue& from, NoteLine& into);

struct SoundText {
    enum class Waveform { Sine, Triangle, Square, Saw, Noise };

    struct Wobble {
        float Rate = 6;      // times a second
        float Depth = 0.3f;  // semitones up and down
        TEMPLATE_FIELDS(Rate, Depth)
    };
    // A second wave that shakes the first: whole ratios are warm, others ring like metal.
    struct Overtone {
        float Ratio = 2, Depth = 1;
        float Decay = 0.3f;  // seconds until it's gone
        TEMPLATE_FIELDS(Ratio, Depth, Decay)
    };
    struct Layer {
        Waveform Wave = Waveform::Sine;
        float Width = 0.5f;    // of the upper half of a square
        PitchGlide Pitch{{8.03f}};  // C4
        float At = 0;          // seconds from the start
        float Volume = 1;      // among the layers
        float Pan = 0;         // -1 left, 1 right. Sounds with a place in the world leave it alone.

        // Seconds. A note rises for `attack`, falls for `decay` towards the level `sustain`, and after its length
        // it fades out for `release`. Without a decay it holds; without a length it ends with its decay.
        float Attack = 0.002f, Decay = 0, Sustain = 0, Length = 0, Release = 0.02f;

        Wobble Vibrato{.Depth = 0};
        Overtone Ring{.Depth = 0};
        PitchGlide LowPass, HighPass;  // Hz; what lies beyond is dimmed
        float Resonance = 0;      // 0 to 1: stresses what lies at the edge of the low pass

        NoteLine Notes;
        float Step = 0.5f;  // beats

        TEMPLATE_FIELDS(Wave, Width, Pitch, At, Volume, Pan, Attack, Decay, Sustain, Length, Release, Vibrato,
            Ring, LowPass, HighPass, Resonance, Notes, Step)
    };

    float Volume = 0.7f;  // of the loudest moment; 1 is all there is
    float Tempo = 120;    // beats a minute
    float Swing = 0;      // of a step, by which every second one comes late
    bool Loop = false;    // as long as its longest line; the end rings on into the beginning
    float Room = 0;       // 0 to 1: how much of it comes back from the walls
    std::vector<Layer> Layers;

    TEMPLATE_FIELDS(Volume, Tempo, Swing, Loop, Room, Layers)
};

}  // namespace Orvanta
