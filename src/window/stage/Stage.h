#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

enum class StageQuality {
    Low,     // without antialiasing and ornaments
    Medium,  // with antialiasing and ornaments
    High,    // also with effects that blur or distort the picture
    Ultra    // also with the best antialiasing
};

// Draws the world of the current game instance in its window. After each frame of the game it reads the
// camera and the components in `platform/show`, and updates its models, tiles, lines and texts. It never
// changes the world.
class Stage {
public:
    explicit Stage(GameWindow& window);
    ~Stage();

    // The default is High with a graphics card, otherwise Low. Without a graphics card, even Medium takes
    // twice as long to render as Low.
    void SetQuality(StageQuality quality);

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace Orvanta
