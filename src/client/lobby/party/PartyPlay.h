#pragma once

// The host presses Play, and all members of his party race: where he has chosen to, on his own machine; else where the backend
// sends them. Whoever can't come hears why, and stays in his lobby.
namespace Orvanta::PartyPlay {

void Start();

}  // namespace Orvanta::PartyPlay
