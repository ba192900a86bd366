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

    void Restart();  // counts from 0 again
    // Returns how many million pixels were computed for each picture since the last Restart, on average.
    // Returns 0 if the driver can't count pixels.
    double MillionsPerPicture() const;

private:
    struct Counter;
    std::shared_ptr<Counter> _counter;
};

}  // namespace Orvanta
