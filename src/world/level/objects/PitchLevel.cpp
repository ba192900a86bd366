/*
 * Splits a pitch level into an octave and a note of the C major scale, from which it derives the
 * note's name and playback rate.
 */
#include "level/objects/PitchLevel.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/Text.h"

namespace Orvanta {

namespace {

struct Note {
    char Name;
    float Ratio;  // of its frequency to that of the octave's C
};
constexpr std::array<Note, 7> Scale{{{'C', 1}, {'D', 9 / 8.f}, {'E', 5 / 4.f}, {'F', 4 / 3.f}, {'G', 3 / 2.f},
    {'A', 5 / 3.f}, {'B', 15 / 8.f}}};

int Octave(int pitchLevel) {
    return pitchLevel / int(Scale.size());
}
const Note& NoteOf(int pitchLevel) {
    return Scale[size_t(pitchLevel) % Scale.size()];
}

}  // namespace

std::string GetPitchNameFromPitchLevel(int pitchLevel) {
    return Format("{0}{1}", std::string(1, NoteOf(pitchLevel).Name), Octave(pitchLevel));
}

float GetPitchValueFromPitchLevel(int pitchLevel) {
    constexpr int recordedOctave = 4;
    // Each octave doubles the rate. Level 33 is A4 and gives 5/3, while level 21 is C3 and gives
    // 0.5.
    return std::ldexp(NoteOf(pitchLevel).Ratio, Octave(pitchLevel) - recordedOctave);
}

}  // namespace Orvanta
