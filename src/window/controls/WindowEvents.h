#pragma once

#include <memory>

namespace Orvanta {

class GameWindow;

// Passes keyboard, mouse and touch events of the window to the game's InputSystem.
class WindowEvents {
public:
    explicit WindowEvents(GameWindow& window);
    ~WindowEvents();

    void PassWaitingRelease();  // must be called before the InputSystem applies its input

private:
    struct Filter;
    std::unique_ptr<Filter> _filter;
};

}  // namespace Orvanta
