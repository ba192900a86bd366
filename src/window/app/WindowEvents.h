#pragma once

namespace Orvanta {

// The current game instance has a Window() from now on.
struct WindowOpenedEvent {};
// The window is about to be destroyed. Listeners destroy what it shows, while its canvas still exists.
struct WindowClosesEvent {};

}  // namespace Orvanta
