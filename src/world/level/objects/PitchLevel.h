#pragma once

#include <string>

namespace Orvanta {

// The notes of sound blocks: 7 to an octave, from C on. 28 is the C of octave 4.

std::string GetPitchNameFromPitchLevel(int pitchLevel);  // "C4"
float GetPitchValueFromPitchLevel(int pitchLevel);       // how much faster than that C its sound is played

}  // namespace Orvanta
