#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/AssetKind.h"

namespace Orvanta {

// A sound, ready to be played. Its file is a description that we synthesise (jump.sound.json, see
// synth/SoundText.h), Ogg Vorbis or WAV; the key is the same for all three.
struct AudioClip {
    static constexpr AssetSource Source{
        .Extension = ".sound.json", .OtherExtensions = {".ogg", ".wav"}, .Slow = true};
    static AudioClip FromFile(const AssetFile& file);

    static constexpr int UsualRate = 48000;
    static constexpr double Longest = 600;  // seconds

    std::string Name;              // "jump"
    int Rate = UsualRate;          // frames a second
    int Channels = 1;              // 2 only for what never has a place in the world: music
    std::vector<int16_t> Samples;  // frame by frame, left before right

    size_t Frames() const { return Samples.size() / size_t(Channels); }
    double Length() const { return double(Frames()) / Rate; }  // seconds
};

}  // namespace Orvanta
