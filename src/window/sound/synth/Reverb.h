#pragma once

#include <array>
#include <vector>

namespace Orvanta {

// The reverb of a small room, made by a feedback delay network. Echoes get duller and fade within a second.
class Reverb {
public:
    explicit Reverb(int rate);

    struct StereoSample {
        float Left, Right;
    };
    // Takes the next sample of the sound, and returns the next one of the reverb alone.
    StereoSample Process(float sample);

private:
    static constexpr size_t LineCount = 8;
    struct DelayLine {
        std::vector<float> Samples;  // a ring buffer
        size_t Position = 0;         // of the oldest sample
        float LowPassed = 0;
        float Gain = 0;
    };
    std::array<DelayLine, LineCount> _lines;
};

}  // namespace Orvanta
