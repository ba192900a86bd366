#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

// Plain; with smooth edges and ornaments; with all that bends and blurs the picture; and with the smoothest edges.
enum class StageQuality { Low, Medium, High, Ultra };

// Shows the world of the current peer in its window. After each frame of the game it looks at what is there to be
// seen (`show` in the platform layer) and through which camera, and has its models, tiles, lines and texts follow.
// Nothing flows back.
class Stage {
public:
    explicit Stage(GameWindow& window);
    ~Stage();

    // At first high only if the machine has a graphics card: without one, even medium doubles the work.
    void SetQuality(StageQuality quality);

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace Orvanta
