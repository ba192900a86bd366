#pragma once

#include <array>
#include <vector>

namespace Orvanta {

// A small room with soft walls: sound runs between them, gets duller and dies away within a second.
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
        float Left = 0;  // after the last wall
        float Keeps = 0;
    };
    std::array<Way, Ways> _ways;
};

}  // namespace Orvanta
