#pragma once

#include <array>
#include <vector>

namespace Orvanta {

// The reverb of a small room, made by a feedback delay network. The echoes lose their high frequencies and
// fade within a second.
class Reverb {
public:
    explicit Reverb(int rate);

    struct StereoSample {
        float Left, Right;
    };
    // Takes the next sample of the sound, and returns the next sample of the reverb without the sound itself.
    StereoSample Process(float sample);

private:
    static constexpr size_t LineCount = 8;
    struct DelayLine {
        std::vector<float> Samples;  // a ring buffer
        size_t Position = 0;         // the index of the oldest sample
        float LowPassed = 0;         // the output of a low-pass filter, which makes the echoes duller
        float Gain = 0;              // by which factor each echo gets quieter
    };
    std::array<DelayLine, LineCount> _lines;
};

}  // namespace Orvanta
