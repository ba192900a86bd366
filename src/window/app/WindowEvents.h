#pragma once

namespace Orvanta {

// Posted when the window of the current game instance has been created. Window() returns it from then on.
struct WindowOpenedEvent {};
// Posted before the window is destroyed. Listeners must now destroy what they show in the window, while its
// canvas still exists.
struct WindowClosesEvent {};

}  // namespace Orvanta
