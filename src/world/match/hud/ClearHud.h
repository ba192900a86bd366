#pragma once

namespace Orvanta {

// Called when the match is decided. Hides the display of the race, except for the clock with the final time.
void ClearHud();

}  // namespace Orvanta
