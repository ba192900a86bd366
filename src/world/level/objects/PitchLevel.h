#pragma once

#include <string>

namespace Orvanta {

// The pitch level of a sound block selects its note. There are 7 levels in each octave, from C to B. Level 28
// is C4.

std::string GetPitchNameFromPitchLevel(int pitchLevel);  // "C4"
float GetPitchValueFromPitchLevel(int pitchLevel);       // the playback rate; 1 for C4

}  // namespace Orvanta
