#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

// Shows the world of the current peer in its window. After each frame of the game it looks at what is there to be
// seen (`show` in the platform layer) and through which camera, and has its models, tiles, lines and texts follow.
// Nothing flows back.
class Stage {
public:
    explicit Stage(GameWindow& window);
    ~Stage();

    // Smooth edges, blurred glass behind windows, ornaments. At first only if the machine has a graphics card: without one it
    // doubles the work.
    void SetFine(bool fine);

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace Orvanta
