#pragma once

#include <array>
#include <vector>

namespace Orvanta {

// The reverb of a small room, made by a feedback delay network. Echoes get duller and fade within a second.
class Room {
public:
    explicit Room(int rate);

    struct Heard {
        float Left, Right;
    };
    Heard Pass(float in);

private:
    static constexpr size_t Ways = 8;
    struct Way {
        std::vector<float> Underway;
        size_t At = 0;
        float Left = 0;  // the output of the low-pass filter
        float Keeps = 0;
    };
    std::array<Way, Ways> _ways;
};

}  // namespace Orvanta
