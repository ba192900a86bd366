#pragma once

#include <string>
#include <string_view>

#include "sound/AudioClip.h"

// Readers and a writer for recorded sounds. The readers throw std::runtime_error if a file is invalid.

namespace Orvanta {

AudioClip ReadOgg(std::string_view content);  // Ogg Vorbis
AudioClip ReadWav(std::string_view content);  // 8 to 32 bits, whole numbers or floats
std::string WriteWav(const AudioClip& clip);

// Throws std::runtime_error if a clip can't have this number of channels, or this many frames per second.
void RequireSupportedFormat(int channels, int rate);

}  // namespace Orvanta
