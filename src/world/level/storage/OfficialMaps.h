#pragma once

namespace Orvanta {

// Puts the maps that come with the game among the player's, as those of the creator "Orvanta", so that
// everybody finds them in the same way. Maps that are no longer official go. Done when the game starts.
void InstallOfficialMaps();

}  // namespace Orvanta
