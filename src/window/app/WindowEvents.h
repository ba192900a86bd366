#pragma once

namespace Orvanta {

// Posted when the window of the current game instance has been created. Window() returns it from then on.
struct WindowOpenedEvent {};
// Posted before the window is destroyed. Listeners destroy what they show in the window, because its canvas
// still exists then.
struct WindowClosesEvent {};

}  // namespace Orvanta
