#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

// Counts the pixels that are computed for the pictures of a window, including pixels that are drawn over
// later. Without a graphics card, this number decides how long it takes to render a picture.
class DrawnPixels {
public:
    explicit DrawnPixels(GameWindow& window);
    ~DrawnPixels();

    // Returns the average per picture since the last call, in millions; 0 if the driver can't count them.
    double MillionsPerPicture();

private:
    struct Counter;
    std::shared_ptr<Counter> _counter;
};

}  // namespace Orvanta
