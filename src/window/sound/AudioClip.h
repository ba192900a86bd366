#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/AssetKind.h"

namespace Orvanta {

// A sound in memory. Its file is a recording (jump.ogg or jump.wav) or a description from which the game
// synthesises the sound (jump.sound.json, see synth/SoundDescription.h). In both cases, the asset key is
// "sounds/jump".
struct AudioClip {
    static constexpr AssetSource Source{
        .Extension = ".sound.json", .OtherExtensions = {".ogg", ".wav"}, .SlowToMake = true};
    static AudioClip FromFile(const AssetFile& file);

    static constexpr int DefaultRate = 48000;  // frames per second
    static constexpr double MaxSeconds = 600;

    std::string Name;        // "jump"
    int Rate = DefaultRate;  // frames per second
    int Channels = 1;        // stereo clips, such as music, can't be played by spatial sources
    // The samples of all frames. In mono, a frame is one sample. In stereo, it is the left sample and the
    // right one.
    std::vector<int16_t> Samples;

    size_t Frames() const { return Samples.size() / size_t(Channels); }
    double Length() const { return double(Frames()) / Rate; }  // seconds
};

}  // namespace Orvanta
