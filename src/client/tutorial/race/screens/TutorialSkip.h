#pragma once

namespace Orvanta {

// Asks whether the player wants to leave the first lessons, and leads to the lobby.
void AskToSkipTutorial();

}  // namespace Orvanta
