#pragma once

namespace Orvanta {

// The two network steps of a frame. ReceiveAndTick handles received packets and runs the ticks that are due.
// RenderNetworkedObjects calls Render() of all networked behaviours, after the components have updated.
void ReceiveAndTick();
void RenderNetworkedObjects();

}  // namespace Orvanta
