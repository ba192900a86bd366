#pragma once

namespace Orvanta {

// Asks whether the player wants to skip the tutorial's race. If so, cancels the tutorial and opens the lobby.
void AskToSkipTutorial();

}  // namespace Orvanta
