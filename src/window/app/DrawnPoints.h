#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

// Counts the points that are worked out for the pictures of a window, also those that others then cover: without a
// graphics card, that is what a picture costs.
class DrawnPoints {
public:
    explicit DrawnPoints(GameWindow& window);
    ~DrawnPoints();

    // Millions for each picture since the last call; 0 if the driver doesn't count them.
    double PerPicture();

private:
    struct Counter;
    std::shared_ptr<Counter> _counter;
};

}  // namespace Orvanta
