#pragma once

namespace Orvanta {

// The current peer has a Window() from now on.
struct WindowOpenedEvent {};
// It is about to go. What it shows ends first, while all that this is made of is still there.
struct WindowClosesEvent {};

}  // namespace Orvanta
