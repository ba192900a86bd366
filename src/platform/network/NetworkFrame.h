#pragma once

namespace Orvanta {

// The two network steps of a frame. ReceivePacketsAndTick runs the ticks that are due. RenderNetworkedObjects
// calls Render() of all networked behaviours, after the components have updated.
void ReceivePacketsAndTick();
void RenderNetworkedObjects();

}  // namespace Orvanta
