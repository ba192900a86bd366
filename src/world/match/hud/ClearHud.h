#pragma once

namespace Orvanta {

// The match is decided: what belongs to the race leaves the screen.
void ClearHud();

}  // namespace Orvanta
