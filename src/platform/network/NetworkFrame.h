#pragma once

namespace Orvanta {

// The network's two places in a frame: receive and run the ticks that are due; then, after the frame's
// updates, let behaviours draw themselves between two states.
void ReceiveAndTick();
void RenderNetwork();

}  // namespace Orvanta
