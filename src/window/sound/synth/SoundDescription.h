#pragma once

#include <string>
#include <vector>

#include "objects/templates/TemplateFields.h"

// The description of a synthesised sound, as its file contains it:
//
//     { "volume": 0.6,
//       "layers": [
//         { "wave": "Triangle", "pitch": ["D4", "A5"], "decay": 0.2 },
//         { "wave": "Noise", "highPass": 4000, "decay": 0.03, "volume": 0.3 } ] }
//
// All layers play at the same time. A layer plays a single note or, with `notes`, a line of them:
//
//     { "tempo": 132, "loop": true,
//       "layers": [
//         { "wave": "Square", "decay": 0.3, "notes": "C5 . E5 - | G5+C6 . . ." },
//         { "wave": "Noise", "decay": 0.05, "notes": "x . x x" } ] }

namespace Orvanta {

// A frequency that can change during a note. In a file it is a number of Hz (880), a note ("A5"), or a list
// of such frequencies. For example, ["A4", "E5", "A5"] glides from each note to the next in equal times.
struct PitchGlide {
    std::vector<float> Octaves;  // in octaves above 1 Hz

    bool IsSet() const { return !Octaves.empty(); }
    // Returns octaves above 1 Hz. `progress` goes from 0 at the start of the note to 1 at its end.
    float At(float progress) const;
};
void ReadValue(const TemplateValue& from, PitchGlide& into);

// A line of notes, with one word for each step: "C5" or "Bb3+F4" starts a note or a chord, "-" makes it a
// step longer, "." is a rest, and "x" starts a note with the pitch of the layer. "|" ends a bar, and "%"
// repeats the previous bar. In a file, a long line can be a list of texts, each with whole bars.
struct NoteLine {
    struct Note {
        int FirstStep = 0, StepCount = 1;
        PitchGlide Pitch;  // not set for "x"
    };
    std::vector<Note> Notes;
    int StepCount = 0;
};
void ReadValue(const TemplateValue& from, NoteLine& into);

struct SoundDescription {
    enum class Waveform { Sine, Triangle, Square, Saw, Noise };

    struct VibratoSettings {
        float Rate = 6;      // times per second
        float Depth = 0.3f;  // semitones up and down
        TEMPLATE_FIELDS(Rate, Depth)
    };
    // A sine wave that modulates the phase of the layer's wave, as in FM synthesis. Its frequency is Ratio
    // times the pitch: whole numbers sound warm, others metallic.
    struct RingSettings {
        float Ratio = 2, Depth = 1;
        float Decay = 0.3f;  // seconds until the modulation has faded
        TEMPLATE_FIELDS(Ratio, Depth, Decay)
    };
    struct Layer {
        Waveform Wave = Waveform::Sine;
        float Width = 0.5f;         // how long a square wave is high, as a fraction of its period
        PitchGlide Pitch{{8.03f}};  // C4
        float At = 0;               // seconds from the start
        float Volume = 1;           // relative to the other layers
        float Pan = 0;  // -1 is left, 1 is right. Makes the clip stereo, so spatial sounds can't use it.

        // How the volume of each note changes.
        float Attack = 0.002f;  // seconds in which the volume rises at the start of the note
        float Decay = 0;        // seconds in which the volume then falls to Sustain; 0 if it doesn't fall
        float Sustain = 0;      // from 0 to 1
        // The maximum length of each note in seconds, or 0 for no maximum. In a layer without `notes`, this
        // is the length of its single note, and 0 means that the note ends after its decay.
        float Length = 0;
        float Release = 0.02f;  // seconds in which the volume fades out after the end of the note

        VibratoSettings Vibrato{.Depth = 0};
        RingSettings Ring{.Depth = 0};
        PitchGlide LowPass, HighPass;  // cutoff frequencies of two filters, in Hz
        float Resonance = 0;           // from 0 to 1: boosts frequencies near the cutoff of the low-pass

        NoteLine Notes;
        float Step = 0.5f;  // the length of a step, in beats

        TEMPLATE_FIELDS(Wave, Width, Pitch, At, Volume, Pan, Attack, Decay, Sustain, Length, Release, Vibrato,
            Ring, LowPass, HighPass, Resonance, Notes, Step)
    };

    float Volume = 0.7f;  // of the loudest sample, from 0 to 1
    float Tempo = 120;    // beats per minute
    float Swing = 0;      // how late every second step is, as a fraction of a step
    // Whether the sound is made to be repeated without a gap. It then ends with its longest line, and notes
    // that still sound at its end continue at its beginning.
    bool Loop = false;
    float Room = 0;  // volume of the reverb, from 0 to 1
    std::vector<Layer> Layers;

    TEMPLATE_FIELDS(Volume, Tempo, Swing, Loop, Room, Layers)
};

}  // namespace Orvanta
