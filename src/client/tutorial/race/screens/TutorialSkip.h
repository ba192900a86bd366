#pragma once

namespace Orvanta {

// Asks whether the player wants to leave his first lessons, and leads him to the lobby.
void AskToSkipTutorial();

}  // namespace Orvanta
