#pragma once

namespace Orvanta {

// The match is decided: what belongs to the race leaves the screen. Only the clock stays, and shows the winner's time.
void ClearHud();

}  // namespace Orvanta
