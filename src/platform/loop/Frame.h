#pragma once

namespace Orvanta {

// Runs one frame of the current game instance, `seconds` after the previous one. Drawing is up to the caller.
void RunFrame(double seconds);

}  // namespace Orvanta
