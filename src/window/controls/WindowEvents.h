#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

// Passes on to the game what its player does in the window, from here on.
class WindowEvents {
public:
    explicit WindowEvents(GameWindow& window);
    ~WindowEvents();

private:
    struct Filter;
    std::unique_ptr<Filter> _filter;
};

}  // namespace Orvanta
